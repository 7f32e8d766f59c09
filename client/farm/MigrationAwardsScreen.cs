using Corvane.Gui.Shell;
using Corvane.Services;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>Gives the player a reward because a new version of the game has rearranged the farm. Closes when the player collects the reward.</summary>
public sealed class MigrationAwardsScreen : UIScreen, IScreenSetup
{
    static readonly Lkey Header = "Your farm has moved";
    static readonly Lkey Description = "The game has a new map, and everything has found its place on it. This is for your trouble.";

    readonly Popup _popup = new("", 1000, 560);
    readonly SimpleList _awardsList = new()
    {
        prefab = () => new AwardCard(),
        With = [new Row { Gap = 22, Align = new(.5f) }],
        Rect = { Anchor = Anchor.FillBottom, Position = new(0, 118), Size = new(0, AwardCard.Size.Y) }
    };

    public MigrationAwardsScreen()
    {
        var description = Lettering.Sentence("", 30).Centred(1.3f).Localized(Description);
        ClaimButton = new BlockButton(Tone.Leaf, radius: 30)
        {
            FontSize = 44,
            Clicked = () => OnClickClaim().Forget(),
            Rect = { Anchor = Anchor.Bottom with { Pivot = new(.5f) }, Position = new(0, 4), Size = new(400, 108) }
        }.Localized(GlobalKeys.Collect);
        _popup.Board.Localized(Header);
        _popup.Content.Add(description.Sized(height: 90).In(Anchor.FillTop, new(60, 64, 60, 0)), _awardsList);
        _popup.Add(ClaimButton);
        Children = [_popup];
    }

    public BlockButton ClaimButton { get; }

    public static Task ShowAwardScreen() => ScreenController.Screen<MigrationAwardsScreen>().ShowWithLock().WaitForClose();

    public Task Setup()
    {
        _awardsList.SetData(PlayerMap.InstanceReadonly.GetMigrationReward());
        return Task.CompletedTask;
    }

    public override void OutsideClick() { }

    protected internal override Task OnOpen()
    {
        AnalyticsEvent.Create(DetailType.OpenConvertProfileWindow).ClientTrack();
        return base.OnOpen();
    }

    async Task OnClickClaim()
    {
        using var busy = Lock();
        var response = await new PlayerMap.ClaimMigrationReward();
        DropSystem.Drop(response.rewards ?? [], WorldController.Instance!.CameraController.WorldFocus);
        Close();
    }
}
