using Corvane.Modules;

namespace Corvane;

/// <summary>When and how often the player has watched the rewarded videos of one placement.</summary>
/// <remarks>The placement's record decides which derived class is used: see <see cref="AdvertisementDataBase.ProgressType"/>.</remarks>
[SharedSerializable, InitializeType]
public abstract class AdvertisementProgressBase
{
    static AdvertisementProgressBase() => Serialization.AddSerializer(
        new SerializationExtended.CallbackDiscriminatorSerializer<AdvertisementProgressBase, ItemId>(
            nameof(dataId), id => DroppedContent.Find<AdvertisementDataBase>(id)?.ProgressType));

    public ItemId dataId { get; internal set; }

    /// <summary>The start of the waiting time for the next video.</summary>
    /// <remarks>The waiting time starts when the main screen offers a video, or when the player watches any other video.</remarks>
    public Timestamp lastShowTime { get; internal set; }

    /// <summary>The number of videos that the player watched on the day of <see cref="lastShowTime"/>.</summary>
    public int showCount { get; internal set; }

    /// <summary>Whether the main screen has offered a video that the player hasn't watched yet. This video ignores the waiting time and daily limit.</summary>
    public bool isActive { get; internal set; }

    public AdvertisementDataBase Data => GameData.As<AdvertisementDataBase>(dataId, throwOnNotFound: true)!;

    public bool IsDayChanged => lastShowTime.Day(Duration.Zero) != GameTime.CurrentDay(Duration.Zero);

    public bool IsAvailable
    {
        get
        {
            if (!Data.IsEnabled || Data.GetRewardData() is not { } reward)
                return false;
            if (isActive)
                return true;
            return (lastShowTime + reward.cooldown).Passed && !LimitReached(reward);
        }
    }

    /// <summary>The end of the waiting time for the next video. Doesn't consider whether the main screen offers one already.</summary>
    public Timestamp NextAvailableTime
    {
        get
        {
            var reward = Data.GetRewardData();
            var afterLimit = reward != null && LimitReached(reward)
                ? Timestamp.DayStart(GameTime.CurrentDay(Duration.Zero) + 1, Duration.Zero)
                : Timestamp.Now;
            return Timestamp.Max(afterLimit, lastShowTime + (reward?.cooldown ?? Duration.Zero));
        }
    }

    public void OnCreate(AdvertisementDataBase data) => dataId = data.itemId;

    /// <summary>Allows the player to watch one video regardless of the waiting time and the daily limit, and restarts the waiting time.</summary>
    public void Activate()
    {
        StartDay();
        lastShowTime = Timestamp.Now;
        isActive = true;
    }

    /// <summary>Counts a video that the player has watched.</summary>
    public void Show()
    {
        StartDay();
        if (!isActive)
            lastShowTime = Timestamp.Now;
        isActive = false;
        showCount++;
    }

    /// <summary>Gives the player the reward for the video.</summary>
    /// <param name="rewardParams">Additional data that some placements need to give their reward.</param>
    /// <param name="details">Details for analytics.</param>
    public virtual void ReceiveAward(AnyObjectWrapper rewardParams, AnalyticsEvent.DetailsContainer details) =>
        Inventory.Instance.Award(Data.GetRewardData()!.Rewards, checkStorage: false,
            new TransactionInfo(TransactionSource.AdsReceivingAward, dataId, showCount, details.ToString()));

    public AdvPlacementInfo GetPlacementInfo() =>
        new(Data.placement, showCount, Data.GetRewardData()?.countPerDay ?? -1, dataId.ToKeyString());

    bool LimitReached(AdvertisementDataBase.RewardAdsDataBase reward) =>
        !IsDayChanged && reward.countPerDay > 0 && showCount >= reward.countPerDay;

    void StartDay()
    {
        if (IsDayChanged)
            showCount = 0;
    }
}
