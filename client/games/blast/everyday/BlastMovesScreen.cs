using Corvane.Services;
using Corvane.Spending;

namespace Corvane.Gui.Games;

/// <summary>Offers more moves in an everyday round of the sorting yard, for diamonds or a rewarded video.</summary>
public sealed class BlastMovesScreen : MovesBaseScreen, IScreenSetup<BlastLevel>
{
    /// <summary>The window width that the popup and the daily rewards need side by side, in UI units.</summary>
    const float WidthWithDay = 1824;

    /// <summary>The centres of the popup and of the daily rewards if they are side by side, in UI units from the middle of the window.</summary>
    static readonly Vector2 PopupPlace = new(-292, -12), DayPlace = new(630, -64);

    /// <summary>The daily rewards, as a reminder of what winning this round can bring.</summary>
    readonly BlastDailyView _dailyView = new() { Rect = { Size = new(540, 856), Position = DayPlace } };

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
        Popup.Rect.Position = hasDay ? PopupPlace : default;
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

    protected override async Task OnClickShowAdv()
    {
        using var busy = Lock();
        if (Video is not { } video)
            return;
        var watched = await IronSourceHandler.Instance.Watch(video);
        if (watched != null)
            CloseWithResult(video.GetRewardData().Rewards.First());
    }
}
