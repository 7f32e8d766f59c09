namespace Corvane;

// Main rewards in a fixed order. If the event collects them automatically, the player gets the first one in the first field, the second one in the next, etc.
public sealed partial class GoldDiggerEventProgress
{
    /// <summary>Returns the main reward of the current field, and whether the player has received it.</summary>
    /// <remarks>If the event doesn't collect them automatically, the player can choose a different one in this field.</remarks>
    public (EventMainRewardData.RewardItem? Item, bool Received) GetCurrentMainRewardInfo()
    {
        int count = mainRewardsIndexes.Length;
        return fieldResetCount < count ? (FindMainReward(fieldResetCount), finishedField) : (FindMainReward(count - 1), true);
    }

    /// <summary>Buys the next main reward if the event does this automatically, and the player has enough keys.</summary>
    /// <returns>The main reward, or null if none was bought.</returns>
    ItemStack? TryAutoCollect()
    {
        if (!Data.mainReward.AutoCollect || !CanGetMainReward)
            return null;
        int next = Enumerable.Range(0, mainRewardsIndexes.Length).First(IsAvailableReward);
        return TryGetMainReward(next, out var reward) ? reward : null;
    }
}
