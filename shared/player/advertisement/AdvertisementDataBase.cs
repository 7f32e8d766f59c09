namespace Corvane;

/// <summary>A placement of a rewarded video: a point in the game where players can watch a video for a reward.</summary>
public abstract class AdvertisementDataBase : GameItem, IHasPrerequisites
{
    public abstract class RewardAdsDataBase
    {
        /// <summary>The waiting time for the next video. It starts at <see cref="AdvertisementProgressBase.lastShowTime"/>.</summary>
        public Duration cooldown;

        /// <summary>The maximum number of videos per day, or 0 for no limit.</summary>
        public int countPerDay;

        public abstract IEnumerable<ItemStack> Rewards { get; }
    }

    public bool isEnabled = true;

    /// <summary>The placement's name in the video service and in analytics.</summary>
    public string placement = "";

    /// <summary>How long the main screen offers the video.</summary>
    public Duration showDuration;

    /// <summary>Whether the player has to confirm before the video starts.</summary>
    public bool needConfirmation;

    public bool IsEnabled => isEnabled;

    /// <summary>The class that stores the player's progress with this placement.</summary>
    public abstract Type ProgressType { get; }

    /// <summary>Whether the player can still get the reward at the next start if the game was closed after the video.</summary>
    public virtual bool CanGiveLater => true;

    public virtual Requirement? GetRequirement() => null;

    /// <summary>Returns the reward and limits for the current player, or null if the player can't get a reward for this video.</summary>
    public abstract RewardAdsDataBase? GetRewardData();
}
