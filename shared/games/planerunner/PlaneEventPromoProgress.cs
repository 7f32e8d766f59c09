using System.Text.Json;
using Corvane.Modules;

namespace Corvane;

/// <summary>Progress with plane races. After a crash the player may fly on: once in the event for free, then at prices that rise within a race, or for a video.</summary>
public sealed class PlaneEventPromoProgress : TLEEventPromoProgress
{
    /// <summary>The price of the next continuation; -1 while it is free.</summary>
    public int RedeemIndex { get; internal set; } = -1;

    /// <summary>Videos seen in this race.</summary>
    public int AdsRedeemIndex { get; internal set; }

    public override void OnCreate()
    {
        RedeemIndex = -1;
        AdsRedeemIndex = 0;
        base.OnCreate();
    }

    public override int GetAdsRedeemIndex() => AdsRedeemIndex;

    public override int GetRedeemIndex() => RedeemIndex;

    /// <summary>A free continuation that wasn't used stays.</summary>
    public override void ResetRedeemIndex()
    {
        AdsRedeemIndex = 0;
        RedeemIndex = Math.Min(RedeemIndex, 0);
    }

    /// <param name="passedPercentage">Of the track.</param>
    /// <param name="count">The price that the player was shown.</param>
    public override void SkipFail(int passedPercentage, int count)
    {
        if (IsFreeRedeem)
        {
            RedeemIndex = 0;
            AnalyticsEvent.Transaction(ItemStack.None, GetTransactionInfo(TransactionSource.MiniGameFreeSkipFail, passedPercentage), 0, TransactionType.Outcome).ServerTrack();
            return;
        }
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
        // No track can be made of others, and only a race that was won brings the next seed.
        if (Seed is < 1 or int.MaxValue)
            Seed = 1;
    }

    TransactionInfo GetTransactionInfo(TransactionSource source, int passedPercentage) => new(source, (ItemId)CurrentLevelIndex, passedPercentage,
        JsonSerializer.Serialize(new { minievent_guid = AnalyticsGuid, level_number = CurrentLevelIndex }));
}
