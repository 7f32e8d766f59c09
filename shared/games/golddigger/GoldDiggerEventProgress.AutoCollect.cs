namespace Corvane;

// The main reward of the current field. The first field has the first of the run's MainRewards, the second field the second one, and so on.
// If EventMainRewardData.AutoCollect is true, the player gets it as soon as there are enough keys. Otherwise, the player chooses a main reward and buys it.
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

    /// <summary>Buys the next main reward with the player's keys, if this is automatic in the event. Called after each dig.</summary>
    /// <returns>The reward, or null if nothing was bought.</returns>
    ItemStack? TryAutoCollect()
    {
        if (!Data.mainReward.AutoCollect || !CanGetMainReward)
            return null;
        int next = Enumerable.Range(0, mainRewardsIndexes.Length).FirstOrDefault(IsAvailableReward, defaultValue: -1);
        return TryGetMainReward(next, out var reward) ? reward : null;
    }
}
