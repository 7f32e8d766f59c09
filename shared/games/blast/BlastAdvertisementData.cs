using Corvane.Modules;

namespace Corvane;

/// <summary>The rewarded video that gives the player more moves in the sorting yard.</summary>
public class BlastAdvertisementData : AdvertisementDataBase
{
    public class BlastRewardAdsData : RewardAdsDataBase
    {
        public int movesCount;

        public override IEnumerable<ItemStack> Rewards => [ItemStack.BlastMoves(movesCount)];
    }

    public BlastRewardAdsData rewardData = new();

    public override Type ProgressType => typeof(BlastAdvertisementProgress);

    public override bool CanGiveLater => Blast.InstanceReadonly.level is { moves: 0 };

    public override RewardAdsDataBase GetRewardData() => rewardData;
}

/// <summary>Adds moves to the running round after a rewarded video. Each round offers the video at most once.</summary>
public sealed class BlastAdvertisementProgress : AdvertisementProgress<BlastAdvertisementData>
{
    public override void ReceiveAward(AnyObjectWrapper rewardParams, AnalyticsEvent.DetailsContainer details)
    {
        if (Blast.Instance.level is not { } level)
            throw new AssertionException("No level");
        details.AddData("progress", AnalyticsBlastDetails.ToJsonString(level));
        level.AddMoves(Data!.rewardData.movesCount, addCount: true);
        AnalyticsEvent.Transaction(ItemStack.None,
            new TransactionInfo(TransactionSource.BlastBuyExtraMovesAds, level.data.itemId, level.buyMoves, details.ToString()),
            0, TransactionType.Outcome).ServerTrack();
    }
}
