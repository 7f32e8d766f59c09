using System.Diagnostics.CodeAnalysis;
using Corvane.Modules;

namespace Corvane;

// The main rewards that the run offers. The player can buy one of them in each field, for keys, and can then go on to the next field.
// A "rewardIndex" is the position of a reward in the offer, starting at 0.
public sealed partial class GoldDiggerEventProgress
{
    /// <summary>All main rewards of the run, including those that the player has already received.</summary>
    /// <remarks>When the profile is loaded, <see cref="RepairMainRewards"/> replaces rewards that no longer exist.</remarks>
    public IEnumerable<EventMainRewardData.RewardItem> MainRewards =>
        Enumerable.Range(0, mainRewardsIndexes.Length).Select(FindMainReward).OfType<EventMainRewardData.RewardItem>();

    /// <summary>Whether the player hasn't received all main rewards of the run yet.</summary>
    public bool HasAvailableMainRewards => receivedMainRewards.Count < mainRewardsIndexes.Length;

    public ItemStack MainRewardCost => Data.mainReward.Currency.CurrencyStack.WithAmount(Data.mainReward.Cost);

    /// <summary>Whether the player can buy a main reward now: one in each field, if there are enough keys.</summary>
    public bool CanGetMainReward => !finishedField && HasAvailableMainRewards && Inventory.InstanceReadonly.Enough(MainRewardCost);

    /// <summary>Returns whether the player hasn't received a reward yet.</summary>
    public bool IsAvailableReward(int rewardIndex) => !receivedMainRewards.Contains(rewardIndex);

    /// <summary>Looks up a main reward, without buying it. Returns false if the run offers none with this index.</summary>
    public bool TryGetRewardByIndex(int rewardIndex, [NotNullWhen(true)] out EventMainRewardData.RewardItem? reward)
    {
        reward = FindMainReward(rewardIndex);
        return reward != null;
    }

    /// <summary>Buys a main reward: takes its price, gives it to the player, and finishes the current field.</summary>
    /// <returns>False if the player can't buy any main reward now, or if the run offers none with this index.</returns>
    /// <exception cref="AssertionException">The player could buy a main reward, but not this one: it was already received or no longer exists.</exception>
    public bool TryGetMainReward(int rewardIndex, out ItemStack reward)
    {
        reward = ItemStack.None;
        if (!CanGetMainReward || !IsOffered(rewardIndex))
            return false;
        // Screens don't let the player choose the following rewards, so these requests are wrong.
        if (!IsAvailableReward(rewardIndex))
            RequestBase.Fail($"Main reward with index={rewardIndex} is already received");
        if (!TryGetRewardByIndex(rewardIndex, out var item))
            RequestBase.Fail($"Main reward index={rewardIndex} is not valid. Amount of rewards: {mainRewardsIndexes.Length}");

        reward = item.reward;
        FinishField(rewardIndex);
        var info = new TransactionInfo(TransactionSource.GoldDiggerReward, customLocation: LocationType.Main, details: AnalyticsGuidJson);
        Inventory.Instance.Spend(MainRewardCost, info);
        Inventory.Instance.Award(reward, checkStorage: false, info);
        return true;
    }

    bool IsOffered(int rewardIndex) => rewardIndex >= 0 && rewardIndex < mainRewardsIndexes.Length;

    /// <summary>Returns an offered reward, or null if the run offers none with this index.</summary>
    EventMainRewardData.RewardItem? FindMainReward(int rewardIndex) =>
        IsOffered(rewardIndex) ? Data.mainReward.AllRewards.ElementAtOrDefault(mainRewardsIndexes[rewardIndex]) : null;

    /// <summary>Stores that the player has received the main reward of the current field.</summary>
    void FinishField(int rewardIndex)
    {
        finishedField = true;
        mainRewardReceivedMove = openedCellsThisField;
        receivedMainRewards.Add(rewardIndex);
    }
}
