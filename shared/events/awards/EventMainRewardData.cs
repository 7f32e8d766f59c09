namespace Corvane;

/// <summary>The great prizes of an event, bought with what is found in it.</summary>
public class EventMainRewardData
{
    public EventCurrencySettings Currency = new();
    public int Cost = 1;

    /// <summary>Bought as soon as there is enough.</summary>
    public bool AutoCollect = true;

    /// <summary>Each is given once.</summary>
    public RewardItem[] rewards = [];

    /// <summary>Given when none of the others is left.</summary>
    public RewardItem defaultReward = new();

    /// <summary>How many a player can get in a run.</summary>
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

    /// <summary>Buys it.</summary>
    bool TryGetMainReward(int rewardIndex, out ItemStack reward);

    bool TryGetRewardByIndex(int index, out EventMainRewardData.RewardItem? reward);
}
