using System.Text.Json;
using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in an event with the river race.</summary>
/// <remarks>
/// The player can continue a race after a crash: once per event for free, then for a price that rises during the race, or for a
/// rewarded video. The names of members say "redeem" or "skip fail" for this.
/// </remarks>
public sealed class PlaneEventPromoProgress : TLEEventPromoProgress
{
    /// <summary>The index of the next price in <see cref="TLEEventData.redeemData"/>, or -1 until the free continuation is used.</summary>
    /// <remarks>The index can be higher than that of the last price, which then applies again.</remarks>
    public int RedeemIndex { get; internal set; } = -1;

    /// <summary>How often the player has continued the current race for a rewarded video.</summary>
    public int AdsRedeemIndex { get; internal set; }

    /// <summary>The index of the current track, which analytics record in place of an item.</summary>
    ItemId TrackId => (ItemId)CurrentLevelIndex;

    public override void OnCreate()
    {
        RedeemIndex = -1;
        AdsRedeemIndex = 0;
        base.OnCreate();
    }

    public override int GetAdsRedeemIndex() => AdsRedeemIndex;

    public override int GetRedeemIndex() => RedeemIndex;

    /// <summary>Resets the prices for continuing when a new race starts. A free continuation that wasn't used is kept.</summary>
    public override void ResetRedeemIndex()
    {
        AdsRedeemIndex = 0;
        RedeemIndex = Math.Min(RedeemIndex, 0);
    }

    /// <summary>Continues the race after a crash, for diamonds or, the first time, for free.</summary>
    /// <param name="passedPercentage">The part of the track that the player has completed, in percent. Used only for analytics.</param>
    /// <param name="count">The index of the price that the player has seen. Has no effect if the continuation is free.</param>
    public override void SkipFail(int passedPercentage, int count)
    {
        if (IsFreeRedeem)
            ContinueForFree(passedPercentage);
        else
            ContinueForDiamonds(passedPercentage, priceIndex: count);
    }

    /// <summary>Continues the race for a rewarded video.</summary>
    /// <param name="details">Data about the video, for analytics.</param>
    public override void AdvertisementSkipFail(AnalyticsEvent.DetailsContainer details)
    {
        AdsRedeemIndex++;
        details.AddData("level_index", $"{CurrentLevelIndex}");
        TrackWithoutPrice(new(TransactionSource.MiniGameSkipFailAds, TrackId, 0, details.ToString()));
    }

    internal override void Repair()
    {
        base.Repair();
        // No track can be generated from an invalid seed. The seed changes only after a victory, so the player could never race again.
        if (Seed is < 1 or int.MaxValue)
            Seed = 1;
    }

    void ContinueForFree(int passedPercentage)
    {
        RedeemIndex = 0;
        TrackWithoutPrice(GetTransactionInfo(TransactionSource.MiniGameFreeSkipFail, passedPercentage));
    }

    void ContinueForDiamonds(int passedPercentage, int priceIndex)
    {
        // The request may contain the index of an earlier, lower price. The highest number is refused because the next index would overflow.
        if (priceIndex < RedeemIndex || priceIndex == int.MaxValue)
            RequestBase.Fail("Invalid promo redeem count");
        RedeemIndex = priceIndex + 1;
        int lastPrice = Data.redeemData.Length - 1;
        var price = Data.redeemData[Math.Min(priceIndex, lastPrice)];
        Inventory.Instance.Spend(price.items, GetTransactionInfo(TransactionSource.MiniGameBuySkipFail, passedPercentage));
    }

    /// <summary>Reports a continuation that has cost no diamonds to analytics. Payments are reported automatically.</summary>
    static void TrackWithoutPrice(TransactionInfo info) => AnalyticsEvent.Transaction(ItemStack.None, info, 0, TransactionType.Outcome).ServerTrack();

    TransactionInfo GetTransactionInfo(TransactionSource source, int passedPercentage) => new(source, TrackId, passedPercentage,
        JsonSerializer.Serialize(new { minievent_guid = AnalyticsGuid, level_number = CurrentLevelIndex }));
}
