using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress with one placement of a rewarded video. Its configuration names the class.</summary>
[SharedSerializable, InitializeType]
public abstract class AdvertisementProgressBase
{
    static AdvertisementProgressBase() => Serialization.AddSerializer(
        new SerializationExtended.CallbackDiscriminatorSerializer<AdvertisementProgressBase, ItemId>(
            nameof(dataId), id => DroppedContent.Find<AdvertisementDataBase>(id)?.ProgressType));

    public ItemId dataId { get; internal set; }

    /// <summary>When the video was last shown, or when the placement was armed.</summary>
    public Timestamp lastShowTime { get; internal set; }

    /// <summary>Shows on the day of <see cref="lastShowTime"/>.</summary>
    public int showCount { get; internal set; }

    /// <summary>Armed: the next show needs no cooldown.</summary>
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

    /// <summary>Arms the placement: its next show is free of the cooldown, which runs from now.</summary>
    public void Activate()
    {
        StartDay();
        lastShowTime = Timestamp.Now;
        isActive = true;
    }

    /// <summary>Counts a show.</summary>
    public void Show()
    {
        StartDay();
        if (!isActive)
            lastShowTime = Timestamp.Now;
        isActive = false;
        showCount++;
    }

    /// <summary>Gives what the video earned.</summary>
    /// <param name="rewardParams">What the placement needs to know from the screen.</param>
    /// <param name="details">For analytics.</param>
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
