using Corvane.Games;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.World;

namespace Corvane.Gui.Games;

/// <summary>Shows the end of an event on an expedition, as a postcard with the last rewards. When the screen closes, the player returns home.</summary>
public sealed class ExpeditionEndScreen : UIScreen, IScreenSetup<ExpeditionEndScreen.Data>
{
    static readonly Lkey Header = "Home again", Desc = "Everybody is back and almost dry.", Awards = "And this came along:";

    readonly JourneyPostcard _postcard;
    readonly CharacterFigure _character = new(760);
    Data _data = null!;

    /// <summary>Whether the screen has already advertised another game, so that it can close.</summary>
    bool _promoShowed;

    public ExpeditionEndScreen()
    {
        HomeButton.Clicked = Close;
        _postcard = new(Desc, Awards, HomeButton) { Object = { Angles = new(0, 0, -1.6f) } };
        var ribbon = new Ribbon("", Tone.Sky, 58, 700).Localized(Header);
        var card = new Panel { Children = [_postcard.In(Anchor.TopLeft), ribbon.On(Anchor.Top, y: -20)] };
        card.Sized(JourneyPostcard.Width, JourneyPostcard.Height).In(Anchor.TopLeft, new(400, 190, 0, 0));
        var scene = new Panel { With = [new WindowFit(1920)], Children = [card, _character.OnFoot(232, 1064)] };
        Children = [scene.Sized(1920, 1080)];
    }

    public BlockButton HomeButton { get; } = new(Tone.Leaf, "", 28) { Icon = "boat", FontSize = 46 };

    /// <param name="Guid">The details of the event for analytics, as JSON.</param>
    public sealed record Data(ExpeditionEventPromoBehaviour Behavior, IReadOnlyList<ItemStack> Rewards, string Guid);

    public Task Setup(Data data)
    {
        _data = data;
        _promoShowed = false;
        HomeButton.Localized(data.Rewards.Count > 0 ? GlobalKeys.Collect : GlobalKeys.Ok);
        _postcard.Show(data.Behavior, data.Rewards);
        return _character.Show(data.Behavior.ExpeditionData.avatarCharacter);
    }

    public override void Close()
    {
        if (!Locked)
            AdvertiseAndClose().Forget();
    }

    protected internal override async Task OnClose()
    {
        await base.OnClose();
        if (WorldController.Instance is not { } world)
            return;
        // The wallet already contains the rewards, so nothing is lost if they don't fly because another scene loads.
        if (world.IsAtHome)
            DropSystem.Drop(_data.Rewards.Group(), world.CameraController.WorldFocus);
        else
            world.ChangeSceneToHome().Forget();
    }

    /// <summary>Closes the screen. If the event has a <see cref="ExpeditionEventData.neededQuestOnFinish"/>, first advertises another game.</summary>
    async Task AdvertiseAndClose()
    {
        if (!_promoShowed && _data.Behavior.Data.neededQuestOnFinish is { } quest && Expeditions.InstanceReadonly.IsNodeCompleted(quest))
        {
            using (Lock())
                await FarrowindMigrationScreen.ShowPromo(FarrowindMigrationScreen.TriggerType.EndExpedition, analyticsJson: _data.Guid);
            _promoShowed = true;
        }
        base.Close();
    }
}
