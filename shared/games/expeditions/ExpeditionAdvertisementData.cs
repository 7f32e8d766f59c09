using Corvane.Modules;

namespace Corvane;

/// <summary>A rewarded video that gives expedition energy.</summary>
public class ExpeditionAdvertisementData : AdvertisementData
{
    public override Type ProgressType => typeof(ExpeditionAdvertisementProgress);
}

public sealed class ExpeditionAdvertisementProgress : AdvertisementProgress<ExpeditionAdvertisementData>
{
    /// <param name="rewardParams">The <see cref="RewardData"/> of the video.</param>
    /// <param name="details">Further data for analytics.</param>
    public override void ReceiveAward(AnyObjectWrapper rewardParams, AnalyticsEvent.DetailsContainer details)
    {
        var from = rewardParams.Get<RewardData>();
        if (from is not null && from.expedition != ItemId.None
            && Promotions.InstanceReadonly.GetExpeditionEventProgress(GameData.As<ExpeditionData>(from.expedition)) is { AnalyticsGuid: { } guid })
        {
            details.AddData("expedition_guid", guid);
            details.AddData("window_type", from.fromTooltip ? "tooltip" : "shop");
        }
        Inventory.Instance.Award(Data!.GetRewardData()!.Rewards, checkStorage: false,
            new TransactionInfo(TransactionSource.AdsReceivingAward, dataId, (FileId)showCount, LocationType.Expedition, details.ToString()));
    }

    /// <summary>Where the player has started the rewarded video: on which expedition and in which window. Used for analytics.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class RewardData
    {
        public ItemId expedition;

        /// <summary>Whether the video was started from the tooltip of the energy counter. Otherwise, it was started in the energy shop.</summary>
        public bool fromTooltip;
    }
}
