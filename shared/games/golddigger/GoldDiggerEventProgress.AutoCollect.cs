namespace Corvane;

// Each field has one main reward, whose index is the number of earlier fields (fieldResetCount). The event's shop screen offers them in the same order.
public sealed partial class GoldDiggerEventProgress
{
    /// <summary>Returns the main reward that screens show for the current field, and whether the player has received it.</summary>
    /// <remarks>If the event doesn't collect main rewards automatically, the player can choose a different one in this field.</remarks>
    public (EventMainRewardData.RewardItem? Item, bool Received) GetCurrentMainRewardInfo()
    {
        // Damaged profiles can contain more fields than main rewards. The last reward then stays.
        int last = mainRewardsIndexes.Length - 1;
        bool isPastLast = fieldResetCount > last;
        return (FindMainReward(Math.Min(fieldResetCount, last)), finishedField || isPastLast);
    }

    /// <summary>Buys the next main reward with the player's keys, if the event does this automatically.</summary>
    /// <returns>The reward, or null if the player must choose it or can't buy one now.</returns>
    ItemStack? TryAutoCollect()
    {
        if (!Data.mainReward.AutoCollect || !CanGetMainReward)
            return null;
        int next = Enumerable.Range(0, mainRewardsIndexes.Length).FirstOrDefault(IsAvailableReward, defaultValue: -1);
        return TryGetMainReward(next, out var reward) ? reward : null;
    }
}
