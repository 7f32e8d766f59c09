using System.Diagnostics.CodeAnalysis;

namespace Corvane;

/// <summary>The player's progress in a run of an event with main rewards.</summary>
/// <remarks>A <c>rewardIndex</c> is the position of a reward in <see cref="MainRewards"/>, starting at 0.</remarks>
public interface IEventWithMainRewardProgress : IEventPromoProgress, ITimedPromoProgress
{
    /// <summary>All main rewards that the run offers, including those that the player has already received.</summary>
    IEnumerable<EventMainRewardData.RewardItem> MainRewards { get; }

    /// <summary>The price of each main reward.</summary>
    ItemStack MainRewardCost { get; }

    /// <summary>Whether the player can buy a main reward now.</summary>
    bool CanGetMainReward { get; }

    /// <summary>Whether the player hasn't received all main rewards yet. That doesn't mean that the player can buy one now.</summary>
    bool HasAvailableMainRewards { get; }

    /// <summary>Returns whether the player hasn't received this reward yet.</summary>
    bool IsAvailableReward(int rewardIndex);

    /// <summary>Buys a main reward and gives it to the player. Fails the current request if the player has already received this one.</summary>
    /// <returns>False if the player can't buy any main reward now, or if the run offers none with this index.</returns>
    bool TryGetMainReward(int rewardIndex, out ItemStack reward);

    /// <summary>Looks up a main reward without buying it. Returns false if the run offers none with this index.</summary>
    bool TryGetRewardByIndex(int rewardIndex, [NotNullWhen(true)] out EventMainRewardData.RewardItem? reward);
}
