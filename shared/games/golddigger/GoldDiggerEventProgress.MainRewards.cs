using Corvane.Modules;

namespace Corvane;

// The main rewards of the event. In each field, the player can buy one of them with keys, and can then go on to the next field.
// A reward index is a position in MainRewards and in mainRewardsIndexes. The values of mainRewardsIndexes are indices in EventMainRewardData.AllRewards.
public sealed partial class GoldDiggerEventProgress
{
    /// <summary>The main rewards of the current run. All of them exist, because <see cref="Repair"/> replaces others with the default reward.</summary>
    public IEnumerable<EventMainRewardData.RewardItem> MainRewards => mainRewardsIndexes.Select(GetRewardData).OfType<EventMainRewardData.RewardItem>();

    /// <summary>Whether the player hasn't received all main rewards of the run yet.</summary>
    public bool HasAvailableMainRewards => receivedMainRewards.Count < mainRewardsIndexes.Length;

    public ItemStack MainRewardCost => Data.mainReward.Currency.CurrencyStack.WithAmount(Data.mainReward.Cost);

    /// <summary>Whether the player can buy a main reward now: one in each field, if there are enough keys.</summary>
    public bool CanGetMainReward => !finishedField && HasAvailableMainRewards && Inventory.InstanceReadonly.Enough(MainRewardCost);

    /// <summary>Returns whether the player hasn't received a reward yet.</summary>
    public bool IsAvailableReward(int rewardIndex) => !receivedMainRewards.Contains(rewardIndex);

    /// <param name="reward">The reward, or null if there is none with this index.</param>
    public bool TryGetRewardByIndex(int index, out EventMainRewardData.RewardItem? reward)
    {
        reward = MainRewards.ElementAtOrDefault(index);
        return reward != null;
    }

    /// <summary>Buys a main reward: takes its price, gives it to the player, and finishes the current field.</summary>
    /// <param name="rewardIndex">The index of the reward. The request fails if the player has already received it.</param>
    /// <param name="reward">The reward that the player has received.</param>
    /// <returns>False if <see cref="CanGetMainReward"/> is false, or if no reward has this index. Nothing has changed then.</returns>
    public bool TryGetMainReward(int rewardIndex, out ItemStack reward)
    {
        reward = ItemStack.None;
        if (!CanGetMainReward || rewardIndex < 0 || rewardIndex >= mainRewardsIndexes.Length)
            return false;
        if (!IsAvailableReward(rewardIndex))
            RequestBase.Fail($"Main reward with index={rewardIndex} is already received");
        var item = GetRewardData(mainRewardsIndexes[rewardIndex]);
        if (item == null)
            RequestBase.Fail($"Main reward index={rewardIndex} is not valid. Amount of rewards: {mainRewardsIndexes.Length}");

        reward = item.reward;
        finishedField = true;
        mainRewardReceivedMove = openedCellsThisField;
        receivedMainRewards.Add(rewardIndex);
        var info = new TransactionInfo(TransactionSource.GoldDiggerReward, customLocation: LocationType.Main, details: AnalyticsGuidJson);
        Inventory.Instance.Spend(MainRewardCost, info);
        Inventory.Instance.Award(reward, checkStorage: false, info);
        return true;
    }

    /// <summary>Returns the main reward of the current field, and whether the player has received it.</summary>
    /// <remarks>
    /// Assumes that the player gets the rewards in their order, as with <see cref="EventMainRewardData.AutoCollect"/>. Once the player has received all of
    /// them, this is the last one, or null if the run has no main rewards.
    /// </remarks>
    public (EventMainRewardData.RewardItem? Item, bool Received) GetCurrentMainRewardInfo()
    {
        if (fieldResetCount < mainRewardsIndexes.Length)
            return (GetRewardData(mainRewardsIndexes[fieldResetCount]), finishedField);
        return mainRewardsIndexes is [.., var last] ? (GetRewardData(last), true) : (null, true);
    }

    /// <param name="dataIndex">A value of <see cref="mainRewardsIndexes"/>.</param>
    EventMainRewardData.RewardItem? GetRewardData(int dataIndex) => Data.mainReward.AllRewards.ElementAtOrDefault(dataIndex);

    /// <summary>Chooses the main rewards of a run. Leaves out what the player owns, and prefers rewards that weren't offered for a long time.</summary>
    void CalculateMainRewards()
    {
        var history = GoldDiggerEventResult.MainRewardsInfo;
        // If too few rewards are left, the rest of the array keeps the value 0, which is the default reward.
        mainRewardsIndexes = new int[Data.mainReward.RewardsCount];
        int[] chosen = [.. Data.mainReward.AllRewards
            .Select((item, index) => (item.reward, index))
            .Skip(1) // The default reward
            .Where(entry => !IsOwned(entry.reward))
            // The time at which the reward was last offered. 0 if it never was.
            .OrderBy(entry => history.GetValueOrDefault(entry.reward.itemId).value)
            .Select(entry => entry.index)
            .Take(mainRewardsIndexes.Length)];
        chosen.CopyTo(mainRewardsIndexes, 0);
    }

    /// <summary>Returns whether the player has the reward in the wallet, or has already placed it on the farm or in the town.</summary>
    static bool IsOwned(ItemStack reward) => Inventory.InstanceReadonly.Count(reward) > 0 || reward.stackType switch
    {
        StackType.FarmDecor => PlayerMap.InstanceReadonly.objects.CountOf(reward.itemId) > 0,
        StackType.CitySlotSkin => reward.citySlotSkin is { } skin && PlayerCity.InstanceReadonly.HasSkin(skin),
        _ => false,
    };
}
