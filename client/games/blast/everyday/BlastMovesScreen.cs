using Corvane.Services;
using Corvane.Spending;

namespace Corvane.Gui.Games;

/// <summary>Offers more moves in an everyday round of the sorting yard, for diamonds or a rewarded video.</summary>
/// <remarks>Once the daily rewards are unlocked, they are shown beside the popup, as a reminder of what winning this round can bring.</remarks>
public sealed class BlastMovesScreen : MovesBaseScreen, IScreenSetup<BlastLevel>
{
    /// <summary>The horizontal distances of the popup and of the daily rewards from the middle of the window, in UI units.</summary>
    const float PopupX = -292, DayX = 630;

    const float DayWidth = 540;

    /// <summary>The window width that both need side by side, with a margin of 12 UI units. The daily rewards reach further from the middle.</summary>
    const float WidthWithDay = 2 * (DayX + DayWidth / 2 + 12);

    readonly BlastDailyView _dailyView = new() { Rect = { Size = new(DayWidth, 856), Position = new(DayX, -64) } };

    /// <summary>Contains the popup and the daily rewards, which are scaled together in narrow windows.</summary>
    readonly Panel _pair = new();

    public BlastMovesScreen()
    {
        _pair.Add(Popup, _dailyView);
        Children = [_pair.In(Anchor.Fill)];
    }

    static BlastAdvertisementData? Video => BlastData.Instance.defeatAdvertisementData.ToVariant();

    public Task Setup(BlastLevel level)
    {
        bool hasVideo = Blast.InstanceReadonly.IsDefeatAdvertisementAvailable && Video is { } video && video.CanShow();
        _dailyView.Setup();
        return SetLevel(level, hasVideo);
    }

    protected override void Arrange()
    {
        bool hasDay = Blast.InstanceReadonly.DailyUnlocked;
        _dailyView.Object.Active = hasDay;
        // Without the daily rewards beside it, the popup is in the middle of the window.
        Popup.Rect.Position = hasDay ? new(PopupX, -12) : default;
        _pair.Object.Scale = new(FitWidth(hasDay ? WidthWithDay : Width + 60));
    }

    protected override async Task OnClickBuy()
    {
        var level = Level!;
        // If the player lacks diamonds or has to confirm the price, another screen covers this one, so only the request needs a lock.
        bool canPay = await UserGlobal.EnsureEnough(level.GetMovesCost(), LocationType.Blast);
        if (!canPay)
            return;
        using (ScreenController.LockScreen())
            await new Blast.BuyMoves();
        CloseWithResult(level.MovesBuyStack);
    }

    protected override async Task OnClickShowAdv()
    {
        using var busy = Lock();
        if (Video is not { } video)
            return;
        // Watch also requests the moves from the server. The result only tells the board what to show.
        var watched = await IronSourceHandler.Instance.Watch(video);
        if (watched != null)
            CloseWithResult(video.GetRewardData().Rewards.First());
    }
}
