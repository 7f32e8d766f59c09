using Corvane.Games;
using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Services;

namespace Corvane.Gui.Games;

/// <summary>Offers the player to continue a race after a crash: for free, for diamonds or for a rewarded video.</summary>
public sealed class FailLevelPopup : UIScreen<LevelPopupButtonIds?>, IScreenSetup<FailLevelPopup.Data>, IBackButtonCustomHandler, IModalScreen
{
    static readonly Lkey titleLocale = "Hard landing", healthLocale = "Giving up costs a can of fuel.", buyButtonLocale = "Fly on";
    static readonly Lkey boosterInfoLocale = "Fly on, and you get <color=green>something extra</color>, too.";
    static readonly Lkey redeemText = "A crash ends the race. This once you can fly on for free.";

    readonly RacePopupFrame _frame = new(titleLocale, healthLocale, width: 1080, height: 886);
    readonly PointsBubbleView _pointsBubble = new(new(.96f, 1));
    readonly LeaderboardBubbleView _leaderboardBubble = new();
    readonly Bubble _redeemBubble, _boosterInfo;

    /// <summary>All bubbles. They are at the same place, so <see cref="ShowBubble"/> shows only one of them.</summary>
    readonly UIComponent[] _bubbles;

    Data _data = null!;

    /// <summary>Whether the close button leaves the race. If there is something to lose, the first click only shows it, and sets this to true.</summary>
    bool _canClose;

    /// <summary>The player's index on the leaderboard, from 0. Only the first click on the close button determines it. Before that, it is 0.</summary>
    int _myIndex;

    public FailLevelPopup()
    {
        _redeemBubble = Say(redeemText);
        _boosterInfo = Say(boosterInfoLocale);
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

    /// <summary>The player's place, for analytics. Players who continue without a click on the close button count as first.</summary>
    string ScreenDescription => _data.leaderboard == null ? "NoRating" : _myIndex == 0 ? "FirstPlace" : "NoFirstPlace";

    /// <summary>The state of the race and of the event at the time of the crash.</summary>
    /// <param name="doublePoints">Whether the points would be doubled at the finish.</param>
    /// <param name="levelProgress">The share of the track that the plane has passed, from 0 to 1.</param>
    /// <param name="redeemData">The price for continuing, and the booster that the player gets with it, if any.</param>
    /// <param name="boughtAmount">How often the player has already continued this race in any way, for analytics.</param>
    /// <param name="photo">The picture of the crash. The popup disposes it.</param>
    public sealed record Data(
        int points, bool doublePoints, float levelProgress, FailRedeemData redeemData, int boughtAmount, PlaneEventPromoBehaviour promo, RenderTarget photo)
    {
        public readonly bool freeRedeem = promo.Progress!.IsFreeRedeem;

        /// <summary>How often the player has already paid for continuing. This decides the next price.</summary>
        public readonly int redeemCount = Math.Max(0, promo.Progress.GetRedeemIndex());

        /// <summary>The leaderboard, or null if there is none or the player isn't on it.</summary>
        public readonly TLE.TLELeaderboard? leaderboard = promo.Leaderboard is { } board && board.TryGetPlayerRank(Profile.current?.id, out _) ? board : null;

        /// <summary>The rewarded video that continues the race. Null only if the event has none.</summary>
        public AdvertisementDataBase? adsSkipData => promo.Data.redeemAdvData;
    }

    public Task Setup(Data data)
    {
        _data = data;
        _myIndex = 0;
        _canClose = data.leaderboard == null && data.points == 0;
        _frame.Setup(data.levelProgress, data.photo, canLeave: !data.freeRedeem);
        ShowAdvButton.Object.Active = data.promo.CanRedeemForVideo;
        if (data.freeRedeem)
        {
            BuyButton.Icon = null;
            BuyButton.Price = "";
            BuyButton.Tone = Tone.Leaf;
            // Without a close button, the player can only continue.
            _frame.Window.Closing = null;
            ShowBubble(_redeemBubble);
        }
        else
        {
            BuyButton.Icon = "cash";
            BuyButton.Price = $"{data.redeemData.cost}";
            BuyButton.Tone = Tone.Plum;
            _frame.Window.Closing = OnCloseButtonClick;
            ShowBubble(data.redeemData.booster != null ? _boosterInfo : null);
        }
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

    protected override SoundData? openSound => SoundConfig.C.planeMiniGameRenewalWindowOpen;

    static Bubble Say(Lkey text)
    {
        var words = Lettering.Sentence("", 32).Localized(text).Aligned(.5f);
        words.Rect.PreferredWidth = 400;
        return new(words) { TailLength = 0 };
    }

    /// <summary>Leaves the race. If there is something to lose, the first click only shows what.</summary>
    void OnCloseButtonClick()
    {
        if (_canClose)
        {
            CloseWithResult(LevelPopupButtonIds.Leave);
            Track("skip");
            return;
        }
        _canClose = true;
        if (_data.leaderboard is { } leaderboard)
            ShowOpponent(leaderboard);
        else
        {
            _pointsBubble.Setup(_data.points, _data.doublePoints);
            ShowBubble(_pointsBubble);
        }
    }

    /// <summary>Shows how many points the player needs to overtake the next one on the leaderboard.</summary>
    void ShowOpponent(TLE.TLELeaderboard leaderboard)
    {
        var players = leaderboard.players!;
        _myIndex = Array.FindIndex(players, row => row.playerId == Profile.current?.id);
        if (_myIndex > 0)
        {
            var (player, opponent) = (players[_myIndex], players[_myIndex - 1]);
            _leaderboardBubble.Setup(new(player, opponent, WalletMath.Saturate(opponent.score - player.score + 1), _myIndex));
        }
        else
            _leaderboardBubble.Setup();
        ShowBubble(_leaderboardBubble);
    }

    void ShowBubble(UIComponent? shown)
    {
        foreach (var bubble in _bubbles)
            bubble.Object.Active = bubble == shown;
    }

    async Task OnBuyButtonClick()
    {
        using var busy = Lock();
        bool isPaid = await Pay();
        if (!isPaid)
        {
            LeaveIfOver();
            return;
        }
        CloseWithResult(LevelPopupButtonIds.Continue);
        Track("continue");
    }

    /// <summary>Pays for continuing the race, or uses the free continuation, which remains possible after the event has ended.</summary>
    /// <returns>False if the player doesn't pay, or the event is over.</returns>
    async Task<bool> Pay()
    {
        var request = new Promotions.SkipFailRequest
        {
            data = _data.promo.Data,
            count = _data.redeemCount,
            passedPercentage = (int)MathF.Round(_data.levelProgress * 100)
        };
        if (!_data.freeRedeem)
            return await _data.promo.Send(request, _data.redeemData.items);
        await request;
        return true;
    }

    async Task OnClickShowAdv()
    {
        using var busy = Lock();
        if (LeaveIfOver())
            return;
        var watched = await IronSourceHandler.Instance.Watch(_data.adsSkipData!, new((int)_data.promo.Data.itemId));
        if (watched != null)
            CloseWithResult(LevelPopupButtonIds.ContinueAfterAds);
    }

    /// <summary>Leaves the race if the event has ended since the crash, because nothing is sold for it any more. Returns whether it has.</summary>
    bool LeaveIfOver()
    {
        if (_data.promo.IsOpen)
            return false;
        CloseWithResult(LevelPopupButtonIds.Leave);
        return true;
    }

    /// <summary>Sends the analytics event for the player's answer, which is "continue" or "skip".</summary>
    void Track(string result)
    {
        // Whether the player knew what would be lost, or had nothing to lose.
        int motivation = _canClose ? 1 : 0;
        var progress = _data.promo.Progress!;
        AnalyticsEvent.PlaneMiniGameWindowExtraLife(
            progress.CurrentLevelIndex, progress.CurrentStage, _data.promo.Data.itemId, _data.boughtAmount,
            ScreenDescription, result, motivation, progress.AnalyticsGuidJson).ClientTrack();
    }
}
