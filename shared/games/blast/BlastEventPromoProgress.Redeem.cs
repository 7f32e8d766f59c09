using System.Text.Json;

namespace Corvane;

// Continuing a round after the player has run out of moves, which the members call "redeem" or "skip fail". The first continuation in the event is free.
// After that, the player pays with diamonds or watches a rewarded video. The redeem index is the index of the next price in Data.redeemData, or -1 if the
// next continuation is free. It grows with each continuation except videos, and each round starts again with the first price.
public sealed partial class BlastEventPromoProgress
{
    // Without a level, there is nothing to continue, so both indices are 0.
    public override int GetAdsRedeemIndex() => blastLevel?.AdsRedeemIndex ?? 0;

    public override int GetRedeemIndex() => blastLevel?.RedeemIndex ?? 0;

    public override void ResetRedeemIndex()
    {
        if (blastLevel == null)
            return;
        blastLevel.buyMoves = 0;
        blastLevel.AdsRedeemIndex = 0;
    }

    /// <inheritdoc/>
    /// <remarks>
    /// The <paramref name="count"/> is the redeem index that the client has shown. It doesn't matter if the continuation is free. This event doesn't
    /// report the <paramref name="passedPercentage"/>.
    /// </remarks>
    public override void SkipFail(int passedPercentage, int count)
    {
        // The player couldn't use the moves after the event's end.
        if (EndTime.Passed)
            RequestBase.Fail($"Event {Data} has already done");
        var level = GetLevel();
        if (IsFreeRedeem)
            ContinueForFree(level);
        else
            ContinueForPrice(level, count);
    }

    public override void AdvertisementSkipFail(AnalyticsEvent.DetailsContainer details)
    {
        var level = GetLevel();
        level.AddMovesForAds();
        details.AddData("level_index", FormattableString.Invariant($"{CurrentLevelIndex}"));
        Track(new(TransactionSource.MiniGameSkipFailAds, level.data.itemId, StreakCount, details.ToString()));
    }

    void ContinueForFree(EventBlastLevel level)
    {
        // Counts like a purchase, so that the next continuation costs the first price.
        level.AddMoves(level.MovesBuyAmount, addCount: true);
        canUseFreeRedeem = false;
        Track(GetTransactionInfo(TransactionSource.MiniGameFreeSkipFail));
    }

    void ContinueForPrice(EventBlastLevel level, int redeemIndex)
    {
        // The client may have shown an earlier, lower price. Without any prices, the moves would be free.
        bool isTooCheap = redeemIndex < GetRedeemIndex() || Data.redeemData.Length == 0;
        if (isTooCheap)
            RequestBase.Fail("Invalid promo redeem count");
        level.BuyMoves(level.GetMovesCost(redeemIndex), GetTransactionInfo(TransactionSource.MiniGameBuySkipFail));
    }

    /// <summary>Makes the first continuation of the next round free if the player hasn't used the event's free one yet.</summary>
    /// <remarks>
    /// Called before each round. The level keeps the value after the free continuation, because the redeem index must leave that continuation out.
    /// </remarks>
    void PrepareFreeRedeem()
    {
        if (blastLevel != null)
            blastLevel.hasFreeRedeemOnStart = canUseFreeRedeem;
    }

    /// <summary>Reports a continuation without a price to analytics. Paid ones are reported by the payment.</summary>
    static void Track(TransactionInfo info) => AnalyticsEvent.Transaction(ItemStack.None, info, 0, TransactionType.Outcome).ServerTrack();

    TransactionInfo GetTransactionInfo(TransactionSource source) =>
        new(source, blastLevel!.data.itemId, StreakCount, JsonSerializer.Serialize(new { minievent_guid = AnalyticsGuid, level_number = CurrentLevelIndex }));
}
