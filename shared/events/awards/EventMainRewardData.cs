using System.Diagnostics.CodeAnalysis;

namespace Corvane;

/// <summary>The main rewards of an event. The player buys them with a currency that is found in the event.</summary>
public class EventMainRewardData
{
    public EventCurrencySettings Currency = new();
    public int Cost = 1;

    /// <summary>Whether the next main reward is bought automatically as soon as the player has enough of the currency.</summary>
    public bool AutoCollect = true;

    /// <summary>The possible main rewards. Each run of the event offers some of those that the player doesn't own yet.</summary>
    public RewardItem[] rewards = [];

    /// <summary>The main reward that a run offers if too few of the <see cref="rewards"/> are left for the player. It can appear several times.</summary>
    public RewardItem defaultReward = new();

    /// <summary>The number of main rewards that a player can get in one run of the event.</summary>
    public int RewardsCount = 1;

    public IEnumerable<RewardItem> AllRewards => rewards.Prepend(defaultReward);

    public class RewardItem
    {
        public ItemStack reward;
        public AssetReferenceSprite tipImage = new();
    }
}

public interface IEventWithMainRewardData
{
    EventMainRewardData MainRewardData { get; }
}

public interface IEventWithMainRewardProgress : IEventPromoProgress, ITimedPromoProgress
{
    IEnumerable<EventMainRewardData.RewardItem> MainRewards { get; }
    ItemStack MainRewardCost { get; }
    bool CanGetMainReward { get; }
    bool HasAvailableMainRewards { get; }

    bool IsAvailableReward(int rewardIndex);

    /// <summary>Buys a main reward and gives it to the player.</summary>
    /// <returns>False if the player can't buy one at the moment.</returns>
    bool TryGetMainReward(int rewardIndex, out ItemStack reward);

    bool TryGetRewardByIndex(int rewardIndex, [NotNullWhen(true)] out EventMainRewardData.RewardItem? reward);
}
