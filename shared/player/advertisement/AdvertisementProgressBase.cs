using Corvane.Modules;

namespace Corvane;

/// <summary>When and how often the player has watched the rewarded videos of one placement.</summary>
/// <remarks>
/// The player must wait between two videos, and there can be a limit for each day. Days begin at midnight UTC. If the main screen offers a video, the player
/// can watch this one regardless of both.
/// The placement's record decides which derived class is used: see <see cref="AdvertisementDataBase.ProgressType"/>.
/// </remarks>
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

    /// <summary>Whether the main screen has offered a video that the player hasn't watched yet.</summary>
    public bool isActive { get; internal set; }

    public AdvertisementDataBase Data => GameData.As<AdvertisementDataBase>(dataId, throwOnNotFound: true)!;

    /// <summary>Whether <see cref="lastShowTime"/> was on another day, so that <see cref="showCount"/> no longer applies.</summary>
    public bool IsDayChanged => lastShowTime.Day(Duration.Zero) != Today;

    public bool IsAvailable => Data.IsEnabled && Data.GetRewardData() != null && (isActive || NextAvailableTime.Passed);

    /// <summary>The time from which the player can watch a video that the main screen doesn't offer. Now, if the player needn't wait.</summary>
    public Timestamp NextAvailableTime
    {
        get
        {
            var reward = Data.GetRewardData();
            bool isLimitReached = reward is { countPerDay: > 0 } && !IsDayChanged && showCount >= reward.countPerDay;
            var earliest = isLimitReached ? Timestamp.DayStart(Today + 1, Duration.Zero) : Timestamp.Now;
            return Timestamp.Max(earliest, lastShowTime + (reward?.cooldown ?? Duration.Zero));
        }
    }

    static int Today => GameTime.CurrentDay(Duration.Zero);

    public void OnCreate(AdvertisementDataBase data) => dataId = data.itemId;

    /// <summary>Offers a video on the main screen, which restarts the waiting time.</summary>
    public void Activate()
    {
        StartDay();
        lastShowTime = Timestamp.Now;
        isActive = true;
    }

    /// <summary>Counts a video, even if the player gets its reward without watching one.</summary>
    public void Show()
    {
        StartDay();
        // For a video that was offered, the waiting time has begun with the offer. If that was yesterday, the video doesn't count for today's limit.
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

    /// <summary>Resets the count if it is from another day. Call this method before <see cref="lastShowTime"/> changes, which tells that day.</summary>
    void StartDay()
    {
        if (IsDayChanged)
            showCount = 0;
    }
}
