using Corvane.Kit;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Spending;

namespace Corvane.Gui.Games;

/// <summary>Offers more moves in an everyday round of the sorting yard, for diamonds or a rewarded video.</summary>
public sealed class BlastMovesScreen : MovesBaseScreen, IScreenSetup<BlastLevel>
{
    /// <summary>The width of the popup together with the daily rewards, in UI units.</summary>
    const float WidthWithDay = 1824;

    /// <summary>The daily rewards, as a reminder of what winning this round can bring.</summary>
    readonly BlastDailyView _dailyView = new() { Rect = { Size = new(540, 856), Position = new(630, -64) } };

    /// <summary>Contains the popup and the daily rewards, which are scaled together in narrow windows.</summary>
    readonly Panel _pair = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    public BlastMovesScreen()
    {
        ShowAdvButton.Clicked = () => OnClickShowAdv().Forget();
        Popup.Content.Add(ShowAdvButton.At(Left, 510, 290, 110));
        _pair.Add(Popup, _dailyView);
        Children = [_pair];
    }

    public BlockButton ShowAdvButton { get; } = new BlockButton(Tone.Milk, radius: 26) { Icon = "video", FontSize = 38 }.Localized(GlobalKeys.Watch);

    static BlastAdvertisementData? Video => BlastData.Instance.defeatAdvertisementData.ToVariant();

    public Task Setup(BlastLevel level)
    {
        bool hasVideo = Blast.InstanceReadonly.IsDefeatAdvertisementAvailable && Video!.CanShow();
        ShowAdvButton.Object.Active = hasVideo;
        BuyButton.At(hasVideo ? Left + 314 : Left + 130, 510, hasVideo ? 326 : 380, 110);
        _dailyView.Setup();
        return SetLevel(level);
    }

    protected override void Arrange()
    {
        bool hasDay = _dailyView.Object.Active = Blast.InstanceReadonly.DailyUnlocked;
        Popup.Rect.Position = hasDay ? new(-292, -12) : default;
        _pair.Object.Scale = new(FitWidth(hasDay ? WidthWithDay : Width + 60));
    }

    protected override async Task OnClickBuy()
    {
        var level = Level!;
        if (!await UserGlobal.EnsureEnough(level.GetMovesCost(), LocationType.Blast))
            return;
        using (ScreenController.LockScreen())
            await new Blast.BuyMoves();
        CloseWithResult(level.MovesBuyStack);
    }

    async Task OnClickShowAdv()
    {
        using var busy = Lock();
        if (Video is { } video && await IronSourceHandler.Instance.Watch(video) != null)
            CloseWithResult(video.GetRewardData().Rewards.First());
    }
}
