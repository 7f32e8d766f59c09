namespace Corvane;

/// <summary>The main rewards of an event. The player buys them with a currency that is found in the event.</summary>
/// <remarks>Each run of the event offers the player only some of them, see <see cref="IEventWithMainRewardProgress.MainRewards"/>.</remarks>
public class EventMainRewardData
{
    public EventCurrencySettings Currency = new();

    /// <summary>The price of each main reward, in <see cref="Currency"/>.</summary>
    public int Cost = 1;

    /// <summary>Whether the main rewards are bought automatically, one in each field. Otherwise, the player chooses them.</summary>
    public bool AutoCollect = true;

    /// <summary>The possible main rewards. Each run of the event offers some of those that the player doesn't own yet.</summary>
    public RewardItem[] rewards = [];

    /// <summary>The main reward that a run offers if too few of the <see cref="rewards"/> are left for the player. It can appear several times.</summary>
    public RewardItem defaultReward = new();

    /// <summary>The number of main rewards that a player can get in one run of the event, including default rewards.</summary>
    public int RewardsCount = 1;

    /// <summary>The default reward, which has the index 0, and all others.</summary>
    /// <remarks>Saved games contain these indices. So while the event is running, new rewards may only be added at the end.</remarks>
    public IEnumerable<RewardItem> AllRewards => rewards.Prepend(defaultReward);

    public class RewardItem
    {
        public ItemStack reward;

        /// <summary>The picture in the tooltip of the reward. If it isn't set, the tooltip shows the reward's icon.</summary>
        public AssetReferenceSprite tipImage = new();
    }
}

/// <summary>An event that has main rewards.</summary>
public interface IEventWithMainRewardData
{
    EventMainRewardData MainRewardData { get; }
}
