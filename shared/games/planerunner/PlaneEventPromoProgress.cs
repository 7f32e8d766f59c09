using System.Text.Json;
using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in an event with the river race.</summary>
/// <remarks>
/// The player can continue a race after a crash: once per event for free, then for a price that rises during the race, or for a
/// rewarded video.
/// </remarks>
public sealed class PlaneEventPromoProgress : TLEEventPromoProgress
{
    /// <summary>The index of the next price for continuing a race after a crash, or -1 if the player can continue for free.</summary>
    public int RedeemIndex { get; internal set; } = -1;

    /// <summary>How often the player has continued the current race for a rewarded video.</summary>
    public int AdsRedeemIndex { get; internal set; }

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

    public override void SkipFail(int passedPercentage, int count)
    {
        if (IsFreeRedeem)
        {
            RedeemIndex = 0;
            AnalyticsEvent.Transaction(
                ItemStack.None, GetTransactionInfo(TransactionSource.MiniGameFreeSkipFail, passedPercentage), 0, TransactionType.Outcome).ServerTrack();
            return;
        }
        // The count is the index of the price that the client has shown. After the last price, the price stays the same.
        if (count < RedeemIndex || count == int.MaxValue)
            RequestBase.Fail("Invalid promo redeem count");
        RedeemIndex = count + 1;
        var price = Data.redeemData[Math.Min(count, Data.redeemData.Length - 1)];
        Inventory.Instance.Spend(price.items, GetTransactionInfo(TransactionSource.MiniGameBuySkipFail, passedPercentage));
    }

    public override void AdvertisementSkipFail(AnalyticsEvent.DetailsContainer details)
    {
        AdsRedeemIndex++;
        details.AddData("level_index", $"{CurrentLevelIndex}");
        var info = new TransactionInfo(TransactionSource.MiniGameSkipFailAds, (ItemId)CurrentLevelIndex, 0, details.ToString());
        AnalyticsEvent.Transaction(ItemStack.None, info, 0, TransactionType.Outcome).ServerTrack();
    }

    internal override void Repair()
    {
        base.Repair();
        // No track can be generated from an invalid seed. The seed changes only after a victory, so the player could never race again.
        if (Seed is < 1 or int.MaxValue)
            Seed = 1;
    }

    TransactionInfo GetTransactionInfo(TransactionSource source, int passedPercentage) => new(source, (ItemId)CurrentLevelIndex, passedPercentage,
        JsonSerializer.Serialize(new { minievent_guid = AnalyticsGuid, level_number = CurrentLevelIndex }));
}
