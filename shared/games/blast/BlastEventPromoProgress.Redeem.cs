using System.Text.Json;

namespace Corvane;

// Continuing a round after the player has run out of moves. The members call this "redeem". The first continuation in the event is free. After that, the
// player pays with diamonds or watches a rewarded video. Three values tell whether a continuation is free:
// - canUseFreeRedeem: the player hasn't used the event's free continuation yet.
// - blastLevel.hasFreeRedeemOnStart: the same, but as it was before the current round. The prices of the whole round depend on it.
// - IsFreeRedeem: the next continuation is free.
// The redeem index is the index of the next price in Data.redeemData. It grows with each continuation except videos, and is -1 before a free one.
public sealed partial class BlastEventPromoProgress
{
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
    /// The <paramref name="count"/> is the redeem index that the client has shown. A lower one than the actual index would make the price too low, so the
    /// request then fails.
    /// </remarks>
    public override void SkipFail(int passedPercentage, int count)
    {
        // The player couldn't use the moves after the event's end.
        if (EndTime.Passed)
            RequestBase.Fail($"Event {Data} has already done");
        var level = GetLevel();
        if (IsFreeRedeem)
        {
            // Counts like a purchase, so that the next continuation costs the first price.
            level.AddMoves(level.MovesBuyAmount, addCount: true);
            canUseFreeRedeem = false;
            Track(GetTransactionInfo(TransactionSource.MiniGameFreeSkipFail));
            return;
        }
        if (count < GetRedeemIndex() || Data.redeemData.Length == 0)
            RequestBase.Fail("Invalid promo redeem count");
        level.BuyMoves(level.GetMovesCost(count), GetTransactionInfo(TransactionSource.MiniGameBuySkipFail));
    }

    public override void AdvertisementSkipFail(AnalyticsEvent.DetailsContainer details)
    {
        var level = GetLevel();
        level.AddMovesForAds();
        details.AddData("level_index", FormattableString.Invariant($"{CurrentLevelIndex}"));
        Track(new(TransactionSource.MiniGameSkipFailAds, level.data.itemId, StreakCount, details.ToString()));
    }

    /// <summary>Makes the first continuation of the next round free if the player hasn't used the event's free one yet.</summary>
    /// <remarks>The level keeps the value during the round, because all prices of the round depend on it.</remarks>
    void PrepareFreeRedeem()
    {
        if (blastLevel != null)
            blastLevel.hasFreeRedeemOnStart = canUseFreeRedeem;
    }

    static void Track(TransactionInfo info) => AnalyticsEvent.Transaction(ItemStack.None, info, 0, TransactionType.Outcome).ServerTrack();

    TransactionInfo GetTransactionInfo(TransactionSource source) =>
        new(source, blastLevel!.data.itemId, StreakCount, JsonSerializer.Serialize(new { minievent_guid = AnalyticsGuid, level_number = CurrentLevelIndex }));
}
