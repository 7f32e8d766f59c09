using System.Text.Json;

namespace Corvane;

// Continuing a round after the player has run out of moves. The names of members say "redeem" or "skip fail" instead.
// The first continuation in the whole event is free. All others cost diamonds or a rewarded video, and the price in diamonds rises during a round.
public sealed partial class BlastEventPromoProgress
{
    /// <summary>Returns how many times the player has continued the round for a rewarded video.</summary>
    public override int GetAdsRedeemIndex() => blastLevel?.AdsRedeemIndex ?? 0;

    /// <summary>Returns the index of the next price in <see cref="TLEEventData.redeemData"/>, or -1 if the next continuation is free.</summary>
    public override int GetRedeemIndex() => blastLevel?.RedeemIndex ?? 0;

    public override void ResetRedeemIndex() => blastLevel?.ResetContinuations();

    /// <summary>Continues the round for diamonds or, the first time, for free.</summary>
    /// <param name="passedPercentage">Has no effect. Only other events report it to analytics.</param>
    /// <param name="count">The index of the price that the player has seen. Has no effect if the continuation is free.</param>
    public override void SkipFail(int passedPercentage, int count)
    {
        // The player couldn't use the moves after the event's end.
        if (EndTime.Passed)
            RequestBase.Fail($"Event {Data} has already done");
        var level = GetLevel();
        if (IsFreeRedeem)
            ContinueForFree(level);
        else
            ContinueForDiamonds(level, priceIndex: count);
    }

    /// <summary>Continues the round for a rewarded video.</summary>
    /// <param name="details">Data about the video, for analytics.</param>
    public override void AdvertisementSkipFail(AnalyticsEvent.DetailsContainer details)
    {
        var level = GetLevel();
        level.AddMovesForAds();
        details.AddData("level_index", FormattableString.Invariant($"{CurrentLevelIndex}"));
        TrackWithoutPrice(new(TransactionSource.MiniGameSkipFailAds, level.data.itemId, StreakCount, details.ToString()));
    }

    void ContinueForFree(EventBlastLevel level)
    {
        // Counted like a purchase. Otherwise, the next continuation would be free, too.
        level.AddMoves(level.MovesBuyAmount, addCount: true);
        canUseFreeRedeem = false;
        TrackWithoutPrice(GetTransactionInfo(TransactionSource.MiniGameFreeSkipFail));
    }

    void ContinueForDiamonds(EventBlastLevel level, int priceIndex)
    {
        // The request may contain the index of an earlier, lower price.
        bool isTooCheap = priceIndex < GetRedeemIndex();
        bool hasPrices = Data.redeemData.Length > 0;
        if (isTooCheap || !hasPrices)
            RequestBase.Fail("Invalid promo redeem count");
        level.BuyMoves(level.GetMovesCost(priceIndex), GetTransactionInfo(TransactionSource.MiniGameBuySkipFail));
    }

    /// <summary>Tells the level before each round whether the first continuation will be free.</summary>
    /// <remarks>The level keeps this value during the whole round, because it must leave the free continuation out when it determines the next price.</remarks>
    void PrepareFreeRedeem()
    {
        if (blastLevel != null)
            blastLevel.hasFreeRedeemOnStart = canUseFreeRedeem;
    }

    /// <summary>Reports a continuation that has cost no diamonds to analytics. Payments are reported automatically.</summary>
    static void TrackWithoutPrice(TransactionInfo info) => AnalyticsEvent.Transaction(ItemStack.None, info, 0, TransactionType.Outcome).ServerTrack();

    TransactionInfo GetTransactionInfo(TransactionSource source) =>
        new(source, GetLevel().data.itemId, StreakCount, JsonSerializer.Serialize(new { minievent_guid = AnalyticsGuid, level_number = CurrentLevelIndex }));
}
