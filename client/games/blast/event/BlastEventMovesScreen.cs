using Corvane.Games;
using Corvane.Services;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

/// <summary>Offers more moves when a round of an event is lost: once per event for free, then for diamonds or a rewarded video.</summary>
/// <remarks>A player who declines is first told what would be lost. BlastEventMovesScreen.Warning.cs shows that.</remarks>
public sealed partial class BlastEventMovesScreen : MovesBaseScreen, IScreenSetup<BlastEventMovesScreen.Data>
{
    Data _data = null!;

    public UIComponent CloseButton => Popup.Object.GetBelow<RoundButton>()!;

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

    public sealed record Data(BlastEventPromoBehaviour promo)
    {
        public BlastEventData eventData => promo.Data;
        public BlastEventPromoProgress progress { get; } = promo.Progress!;
    }
}
