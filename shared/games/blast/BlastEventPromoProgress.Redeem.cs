using System.Text.Json;

namespace Corvane;

// Continuing a round with more moves after the player has run out of them: for free, for diamonds, or for a rewarded video.
// The "redeem index" of a round is the index of the next price. It grows with each purchase, and is negative if the next continuation is free.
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
    /// The <paramref name="count"/> is the redeem index that the client has shown. If it is lower than the actual one, the request fails.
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
        }
        else if (count >= GetRedeemIndex() && Data.redeemData.Length > 0)
            level.BuyMoves(level.GetMovesCost(count), GetTransactionInfo(TransactionSource.MiniGameBuySkipFail));
        else
            throw new AssertionException("Invalid promo redeem count");
    }

    public override void AdvertisementSkipFail(AnalyticsEvent.DetailsContainer details)
    {
        var level = GetLevel();
        level.AddMovesForAds();
        details.AddData("level_index", FormattableString.Invariant($"{CurrentLevelIndex}"));
        Track(new(TransactionSource.MiniGameSkipFailAds, level.data.itemId, StreakCount, details.ToString()));
    }

    /// <summary>Makes the next round's first continuation free if the player hasn't used the event's free one yet.</summary>
    /// <remarks>
    /// Called between rounds and when a round starts. During a round, the level keeps the value: the prices depend on whether the first continuation
    /// was free.
    /// </remarks>
    void UpdateRedeemIndex()
    {
        if (blastLevel != null)
            blastLevel.hasFreeRedeemOnStart = canUseFreeRedeem;
    }

    static void Track(TransactionInfo info) => AnalyticsEvent.Transaction(ItemStack.None, info, 0, TransactionType.Outcome).ServerTrack();

    TransactionInfo GetTransactionInfo(TransactionSource source) =>
        new(source, blastLevel!.data.itemId, StreakCount, JsonSerializer.Serialize(new { minievent_guid = AnalyticsGuid, level_number = CurrentLevelIndex }));
}
