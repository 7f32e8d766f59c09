using Corvane.Modules;

namespace Corvane;

/// <summary>When and how often the player has watched the rewarded videos of one placement. A placement is a point in the game that offers videos.</summary>
/// <remarks>
/// <para>After a video, the player must wait for the next one. There can also be a limit for each day. Days begin at midnight UTC.</para>
/// <para>The main screen offers its video only for a short time. It calls <see cref="Activate"/> when the offer begins. The waiting time then begins with the
/// offer instead of the video, and the player can watch the video regardless of the waiting time and the limit.</para>
/// </remarks>
[SharedSerializable, InitializeType]
public abstract class AdvertisementProgressBase
{
    // Profiles don't store the derived class, so the placement's record determines it.
    static AdvertisementProgressBase() => Serialization.AddSerializer(
        new SerializationExtended.CallbackDiscriminatorSerializer<AdvertisementProgressBase, ItemId>(
            nameof(dataId), id => DroppedContent.Find<AdvertisementDataBase>(id)?.ProgressType));

    public ItemId dataId { get; internal set; }

    /// <summary>The start of the waiting time: when the main screen last offered a video, or when the player last watched any other video.</summary>
    public Timestamp lastShowTime { get; internal set; }

    /// <summary>The number of videos that the player watched on the day of <see cref="lastShowTime"/>.</summary>
    public int showCount { get; internal set; }

    /// <summary>Whether the main screen has offered a video that the player hasn't watched yet.</summary>
    public bool isActive { get; internal set; }

    public AdvertisementDataBase Data => GameData.As<AdvertisementDataBase>(dataId, throwOnNotFound: true)!;

    /// <summary>Whether <see cref="lastShowTime"/> was on another day, so that <see cref="showCount"/> no longer applies.</summary>
    public bool IsDayChanged => lastShowTime.Day(Duration.Zero) != Today;

    /// <summary>Whether the player can watch a video now.</summary>
    public bool IsAvailable => Data.IsEnabled && Data.GetRewardData() != null && (isActive || NextAvailableTime.Passed);

    /// <summary>The time from which the waiting time and the limit allow a video, or now if they already do. Ignores offers of the main screen.</summary>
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

    /// <summary>Called once, when the player uses the placement for the first time.</summary>
    public void OnCreate(AdvertisementDataBase data) => dataId = data.itemId;

    /// <summary>Stores that the main screen begins to offer a video. Callers check <see cref="IsAvailable"/> first.</summary>
    public void Activate()
    {
        ResetCountOnNewDay();
        lastShowTime = Timestamp.Now;
        isActive = true;
    }

    /// <summary>Counts a video, even if the player gets its reward without watching one. Callers check <see cref="IsAvailable"/> first.</summary>
    public void Show()
    {
        ResetCountOnNewDay();
        // For a video that was offered, the waiting time has begun with the offer. If that was yesterday, the video doesn't count for today's limit.
        if (!isActive)
            lastShowTime = Timestamp.Now;
        isActive = false;
        showCount++;
    }

    /// <summary>Gives the player the reward for the video. Some placements override this, for example to end the journey of a ship.</summary>
    /// <param name="rewardParams">Data that such placements need, for example the index of the ship.</param>
    /// <param name="details">Details for analytics.</param>
    public virtual void ReceiveAward(AnyObjectWrapper rewardParams, AnalyticsEvent.DetailsContainer details) =>
        Inventory.Instance.Award(Data.GetRewardData()!.Rewards, checkStorage: false,
            new TransactionInfo(TransactionSource.AdsReceivingAward, dataId, showCount, details.ToString()));

    public AdvPlacementInfo GetPlacementInfo() =>
        new(Data.placement, showCount, Data.GetRewardData()?.countPerDay ?? -1, dataId.ToKeyString());

    /// <summary>Resets the count if it is from another day. Must run before <see cref="lastShowTime"/> changes, which tells the day of the count.</summary>
    void ResetCountOnNewDay()
    {
        if (IsDayChanged)
            showCount = 0;
    }
}
