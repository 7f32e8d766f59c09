/*
 * Shows the migration reward as cards and holds the player there until it is claimed. FarmFeature
 * calls ShowAwardScreen when the player's map has such a reward, and the returned task lasts until
 * the screen closes. Setup fills the cards from the map, while the claim drops what the response
 * contains.
 */
using Corvane.Gui.Shell;
using Corvane.Services;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>Gives the player a reward because a new version of the game has rearranged the farm. Closes when the player collects the reward.</summary>
public sealed class MigrationAwardsScreen : PopupScreen, IScreenSetup
{
    static readonly Lkey Header = "Your farm has moved";
    static readonly Lkey Description = "The game has a new map, and everything has found its place on it. This is for your trouble.";

    readonly SimpleList _awardsList = new() { prefab = () => new AwardCard(), With = [new Row { Gap = 22, Align = new(.5f) }] };

    public MigrationAwardsScreen() : base(Header, 1000, 560)
    {
        // Together with the empty OutsideClick, this leaves the claim button as the way out.
        Popup.Closing = null;
        var description = Lettering.Sentence("", 30).Centred(1.3f).Localized(Description);
        ClaimButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 44, Clicked = () => OnClickClaim().Forget() }.Localized(GlobalKeys.Collect);
        Content.Add(
            description.Sized(height: 90).In(Anchor.FillTop, new(60, 64, 60, 0)),
            _awardsList.Sized(height: AwardCard.Size.Y).In(Anchor.FillBottom, new(0, 0, 0, 118)));
        Popup.Add(ClaimButton.Sized(400, 108).On(Anchor.Bottom, y: 4));
    }

    public BlockButton ClaimButton { get; }

    public static Task ShowAwardScreen() => ScreenController.Screen<MigrationAwardsScreen>().ShowWithLock().WaitForClose();

    public Task Setup()
    {
        // Needs a player map, which FarmFeature checks before it shows the screen.
        _awardsList.SetData(PlayerMap.InstanceReadonly.GetMigrationReward());
        return Task.CompletedTask;
    }

    public override void OutsideClick() { }

    protected override void OnOpening() => AnalyticsEvent.Create(DetailType.OpenConvertProfileWindow).ClientTrack();

    async Task OnClickClaim()
    {
        // Held until the method ends, even if the request throws. In that case Close isn't reached
        // and the screen stays open.
        using var busy = Lock();
        var response = await new PlayerMap.ClaimMigrationReward();
        // A response without rewards drops nothing, but the screen still closes.
        DropSystem.Drop(response.rewards ?? [], WorldController.Instance!.CameraController.WorldFocus);
        Close();
    }
}
