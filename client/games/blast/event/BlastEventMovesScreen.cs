using Corvane.Games;
using Corvane.Services;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

/// <summary>Offers more moves when a round of an event is lost: once per event for free, then for diamonds or a rewarded video.</summary>
/// <remarks>At the first click on the close button, a bubble tells the player what would be lost with the round. The second click closes the screen.</remarks>
public sealed class BlastEventMovesScreen : MovesBaseScreen, IScreenSetup<BlastEventMovesScreen.Data>
{
    static readonly Lkey StreakAtStake = "If you leave now, your run of wins ends:", ScoreAtStake = "If you leave now, these points are lost:";

    readonly Bubble _confirmTip;
    readonly Label _confirmText = Lettering.Sentence("", 30).WrappedAt(420);
    readonly Badge _streakValue = new("", Tone.Honey, 36);
    readonly Label _scoreValue = Lettering.Plain("", 46);

    /// <summary>Whether the player would lose a winning streak. Otherwise, only the points of the round are at stake.</summary>
    bool _hasStreak;
    Data _data = null!;

    public BlastEventMovesScreen()
    {
        var loss = new Row { Gap = 14, Align = new(.5f), FitsWidth = true, FitsHeight = true, Children = [_streakValue, _scoreValue] };
        _confirmTip = new(_confirmText, loss) { TailFrom = new(.9f, 1), TailLength = 40 };
        Popup.Content.Add(_confirmTip.In(Anchor.TopRight, new(0, 76, 20, 0)));
    }

    public UIComponent CloseButton => Popup.Object.GetBelow<RoundButton>()!;

    /// <summary>Whether the player has been told what would be lost with the round.</summary>
    public bool IsWarned => _confirmTip.Object.Active;

    /// <summary>The name of the warning in analytics.</summary>
    string Motivation => !IsWarned ? "NoMotivation" : _hasStreak ? "StreakMotivation" : "ScoreMotivation";

    public Task Setup(Data data)
    {
        _data = data;
        PrepareWarning();
        bool isFree = data.progress.IsFreeRedeem;
        // The player can't decline free moves.
        Popup.Closing = isFree ? null : OnClickClose;
        BuyButton.Tone = isFree ? Tone.Leaf : Tone.Plum;
        BuyButton.Localized(isFree ? GlobalKeys.Continue : GlobalKeys.Buy);
        if (isFree)
            BlastEventTutorial.ShowFreeRedeemTutorial(this, data.eventData.tutorialCharacter!).Forget();
        return SetLevel(data.progress.blastLevel!, data.promo.CanRedeemForVideo);
    }

    /// <summary>Closes the screen, and reports to analytics whether the player continues the round.</summary>
    public override void Close()
    {
        var progress = _data.progress;
        var level = progress.blastLevel!;
        // The round had no moves left, so all that it has now come from this screen.
        string result = level.moves > 0 ? "continue" : "skip";
        AnalyticsEvent.BlastMiniGameWindowExtraLife(
            progress.CurrentLevelIndex, progress.CurrentStage, level.data.itemId, level.buyMoves,
            Motivation, result, IsWarned ? 1 : 0, progress.AnalyticsGuidJson).ClientTrack();
        base.Close();
    }

    protected override async Task OnClickBuy()
    {
        using var busy = Lock();
        var level = _data.progress.blastLevel!;
        // The index is negative if the moves are free.
        int priceIndex = Math.Max(0, _data.progress.GetRedeemIndex());
        var request = new Promotions.SkipFailRequest { data = _data.eventData, count = priceIndex };
        bool isBought = await _data.promo.Send(request, level.GetMovesCost(), LocationType.BlastMiniGame);
        if (isBought)
            CloseWithResult(level.MovesBuyStack);
    }

    protected override async Task OnClickShowAdv()
    {
        using var busy = Lock();
        // The button is visible only if the event has a video.
        var video = _data.eventData.redeemAdvData!;
        var watched = await IronSourceHandler.Instance.Watch(video, new((int)_data.eventData.itemId));
        if (watched != null)
            CloseWithResult(video.GetRewardData()!.Rewards.First());
    }

    /// <summary>Fills the bubble, and hides it until it is needed.</summary>
    void PrepareWarning()
    {
        var progress = _data.progress;
        float streak = _data.eventData.GetStreakRewardCoefficient(progress.StreakCount);
        _hasStreak = streak > 1;
        _confirmTip.Object.Active = false;
        _confirmText.Localized(_hasStreak ? StreakAtStake : ScoreAtStake);
        _streakValue.Object.Active = _hasStreak;
        _streakValue.Localized(GlobalKeys.XValueMerged[streak]);
        _scoreValue.Object.Active = !_hasStreak;
        _scoreValue.Text = $"{progress.blastLevel!.levelScore}";
    }

    void OnClickClose()
    {
        if (IsWarned)
        {
            Close();
            return;
        }
        _confirmTip.Object.Active = true;
        _confirmTip.Pop();
    }

    public sealed record Data(BlastEventPromoBehaviour promo)
    {
        public BlastEventData eventData => promo.Data;
        public BlastEventPromoProgress progress { get; } = promo.Progress!;
    }
}
