namespace Corvane;

/// <summary>A place in the game where a video earns something.</summary>
public abstract class AdvertisementDataBase : GameItem, IHasPrerequisites
{
    public abstract class RewardAdsDataBase
    {
        /// <summary>Between two shows.</summary>
        public Duration cooldown;

        /// <summary>0 for any number.</summary>
        public int countPerDay;

        public abstract IEnumerable<ItemStack> Rewards { get; }
    }

    public bool isEnabled = true;

    /// <summary>The name that the video service and analytics know.</summary>
    public string placement = "";

    /// <summary>How long the offer stays on show in its city slot.</summary>
    public Duration showDuration;

    /// <summary>The player is asked before the video starts.</summary>
    public bool needConfirmation;

    public bool IsEnabled => isEnabled;

    /// <summary>What the profile keeps about the place.</summary>
    public abstract Type ProgressType { get; }

    /// <summary>What it earned can still be given when the game was closed before.</summary>
    public virtual bool CanGiveLater => true;

    public virtual Requirement? GetRequirement() => null;

    /// <summary>What a show gives the current player; none when there is nothing for them.</summary>
    public abstract RewardAdsDataBase? GetRewardData();
}
