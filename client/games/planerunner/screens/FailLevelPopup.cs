using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Services;

namespace Corvane.Gui.Games;

/// <summary>Offers the player to continue a race after a crash: for free, for diamonds or for a rewarded video.</summary>
public sealed partial class FailLevelPopup : UIScreen<LevelPopupButtonIds?>, IScreenSetup<FailLevelPopup.Data>, IBackButtonCustomHandler, IModalScreen
{
    static readonly Lkey titleLocale = "Hard landing", healthLocale = "Giving up costs a can of fuel.", buyButtonLocale = "Fly on";
    static readonly Lkey boosterInfoLocale = "Fly on, and you get <color=green>something extra</color>, too.";
    static readonly Lkey redeemText = "A crash ends the race. This once you can fly on for free.";

    readonly RacePopupFrame _frame = new(titleLocale, healthLocale, width: 1080, height: 886);
    readonly Bubble _redeemBubble = Bubble.Hint(Lettering.Sentence("", 32).Localized(redeemText), width: 400);
    readonly Bubble _boosterInfo = Bubble.Hint(Lettering.Sentence("", 32).Localized(boosterInfoLocale), width: 400);
    readonly PointsBubbleView _pointsBubble = new(tailFrom: new(.96f, 1));
    readonly LeaderboardBubbleView _leaderboardBubble = new();

    /// <summary>All bubbles: two hints, and two that show what would be lost by leaving. They are at the same place, so at most one is visible.</summary>
    readonly UIComponent[] _bubbles;
    Data _data = null!;

    /// <summary>Whether the player has seen what would be lost by leaving the race, or has nothing to lose.</summary>
    bool _knowsLoss;

    public FailLevelPopup()
    {
        BuyButton = new BlockButton(Tone.Plum, radius: 28) { FontSize = 46, Clicked = () => OnBuyButtonClick().Forget() }.Localized(buyButtonLocale);
        ShowAdvButton = new BlockButton(Tone.Milk, radius: 28) { Icon = "video", FontSize = 38, Clicked = () => OnClickShowAdv().Forget() }
            .Localized(GlobalKeys.Watch);
        _frame.AddButtons(ShowAdvButton.Sized(330), BuyButton);
        _bubbles = [_boosterInfo, _redeemBubble, _pointsBubble, _leaderboardBubble];
        foreach (var bubble in _bubbles)
            _frame.Window.Content.Add(bubble.In(Anchor.TopRight, new(0, 92, 42, 0)));
        // At its normal size, the bubble would hide the plane.
        _leaderboardBubble.Object.Scale = new(.8f);
        // The popup opens while the player may still be steering with clicks. These must not buy anything.
        clickDelay.ExtendsWithClicks = true;
        Children = [_frame, new CashCount { With = [new FadingPart()] }.In(Anchor.TopRight, new(0, 12, 32, 0))];
    }

    public BlockButton BuyButton { get; }
    public BlockButton ShowAdvButton { get; }

    protected override SoundData? openSound => SoundConfig.C.planeMiniGameRenewalWindowOpen;

    /// <summary>The player's place on the leaderboard, for analytics. Players count as first until they have seen who is ahead of them.</summary>
    string ScreenDescription => _data.myIndex switch
    {
        Data.NoPlace => "NoRating",
        > 0 when _knowsLoss => "NoFirstPlace",
        _ => "FirstPlace",
    };

    public Task Setup(Data data)
    {
        _data = data;
        _knowsLoss = data is { myIndex: Data.NoPlace, points: 0 };
        _pointsBubble.Setup(data.points, data.doublePoints);
        if (data.freeRedeem)
            ShowOffer(Tone.Leaf, icon: null, price: "", hint: _redeemBubble);
        else
            ShowOffer(Tone.Plum, "cash", $"{data.redeemData.cost}", hint: data.redeemData.booster != null ? _boosterInfo : null);
        ShowAdvButton.Object.Active = data.promo.CanRedeemForVideo;
        // As long as the player can continue for free, the popup has no close button.
        _frame.Setup(data.levelProgress, data.photo, closing: data.freeRedeem ? null : OnCloseButtonClick);
        return Task.CompletedTask;
    }

    public bool HandleBackClick()
    {
        if (_frame.Window.Closing is { } close)
            close();
        else
            BuyButton.Pulse();
        return true;
    }

    void ShowOffer(Tone tone, string? icon, string price, Bubble? hint)
    {
        (BuyButton.Icon, BuyButton.Price, BuyButton.Tone) = (icon, price, tone);
        _bubbles.ShowOnly(hint);
    }

    /// <summary>Leaves the race. If the player would lose something, the first click only shows that.</summary>
    void OnCloseButtonClick()
    {
        if (_knowsLoss)
            CloseAndTrack(LevelPopupButtonIds.Leave, "skip");
        else
            ShowLoss();
    }

    /// <summary>Shows the player's place on the leaderboard and who could be overtaken. Without a place, shows the points of the race.</summary>
    void ShowLoss()
    {
        _knowsLoss = true;
        if (_data.CompareWithNextPlace() is { } comparison)
            _leaderboardBubble.Setup(comparison);
        else
            _leaderboardBubble.Setup();
        _bubbles.ShowOnly(_data.myIndex == Data.NoPlace ? _pointsBubble : _leaderboardBubble);
    }

    /// <summary>Continues the race if the player pays for it. Leaves the race if the event has ended in the meantime.</summary>
    async Task OnBuyButtonClick()
    {
        using var busy = Lock();
        bool isPaid = await Pay();
        if (isPaid)
            CloseAndTrack(LevelPopupButtonIds.Continue, "continue");
        else if (!_data.promo.IsOpen)
            CloseWithResult(LevelPopupButtonIds.Leave);
    }

    /// <summary>Pays for continuing the race, or uses the free continuation, which remains possible after the event has ended.</summary>
    /// <returns>False if the player doesn't pay, or the event is over.</returns>
    async Task<bool> Pay()
    {
        int percentage = (int)MathF.Round(_data.levelProgress * 100);
        var request = new Promotions.SkipFailRequest { data = _data.promo.Data, count = _data.redeemCount, passedPercentage = percentage };
        if (!_data.freeRedeem)
            return await _data.promo.Send(request, _data.redeemData.items);
        await request;
        return true;
    }

    /// <summary>Continues the race if the player watches a video. Leaves the race if the event has already ended.</summary>
    async Task OnClickShowAdv()
    {
        using var busy = Lock();
        if (!_data.promo.IsOpen)
        {
            CloseWithResult(LevelPopupButtonIds.Leave);
            return;
        }
        var watched = await IronSourceHandler.Instance.Watch(_data.adsSkipData!, rewardParams: new((int)_data.promo.Data.itemId));
        if (watched != null)
            CloseWithResult(LevelPopupButtonIds.ContinueAfterAds);
    }

    void CloseAndTrack(LevelPopupButtonIds answer, string analyticsName)
    {
        CloseWithResult(answer);
        var progress = _data.promo.Progress!;
        AnalyticsEvent.PlaneMiniGameWindowExtraLife(
            progress.CurrentLevelIndex, progress.CurrentStage, _data.promo.Data.itemId, _data.boughtAmount,
            ScreenDescription, analyticsName, motivation: _knowsLoss ? 1 : 0, progress.AnalyticsGuidJson).ClientTrack();
    }
}
