using Corvane.Modules;

namespace Corvane;

// The main rewards of the event. Each field has one. The player pays for it with keys, and can then go on to the next field.
// They are stored as indices in EventMainRewardData.AllRewards, where 0 is the default reward.
public sealed partial class GoldDiggerEventProgress
{
    /// <summary>The main rewards of the current run, in the order of the fields.</summary>
    public IEnumerable<EventMainRewardData.RewardItem> MainRewards => mainRewardsIndexes.Select(GetRewardData).OfType<EventMainRewardData.RewardItem>();

    public bool HasAvailableMainRewards => receivedMainRewards.Count < mainRewardsIndexes.Length;

    public ItemStack MainRewardCost => Data.mainReward.Currency.CurrencyStack.WithAmount(Data.mainReward.Cost);

    public bool CanGetMainReward => !finishedField && HasAvailableMainRewards && Inventory.InstanceReadonly.Enough(MainRewardCost);

    /// <summary>Returns whether the player can still buy a reward.</summary>
    /// <param name="rewardIndex">The index of the reward among the <see cref="MainRewards"/>.</param>
    public bool IsAvailableReward(int rewardIndex) => !receivedMainRewards.Contains(rewardIndex);

    /// <param name="index">The index of the reward among the <see cref="MainRewards"/>.</param>
    /// <param name="reward">The reward, or null if there is none with this index.</param>
    public bool TryGetRewardByIndex(int index, out EventMainRewardData.RewardItem? reward)
    {
        reward = MainRewards.ElementAtOrDefault(index);
        return reward != null;
    }

    /// <summary>Buys a main reward: takes its price, gives it to the player, and finishes the current field.</summary>
    /// <param name="rewardIndex">The index of the reward among the <see cref="MainRewards"/>.</param>
    /// <param name="reward">The reward that the player has received.</param>
    /// <returns>False if the player can't buy a main reward at the moment.</returns>
    public bool TryGetMainReward(int rewardIndex, out ItemStack reward)
    {
        reward = ItemStack.None;
        if (!CanGetMainReward || rewardIndex < 0 || rewardIndex >= mainRewardsIndexes.Length)
            return false;
        if (!IsAvailableReward(rewardIndex))
            RequestBase.Fail($"Main reward with index={rewardIndex} is already received");
        if (GetRewardData(mainRewardsIndexes[rewardIndex]) is not { } item)
            throw new AssertionException($"Main reward index={rewardIndex} is not valid. Amount of rewards: {mainRewardsIndexes.Length}");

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
    /// <remarks>Once the player has received all main rewards, this is the last one.</remarks>
    public (EventMainRewardData.RewardItem? Item, bool Received) GetCurrentMainRewardInfo()
    {
        if (fieldResetCount < mainRewardsIndexes.Length)
            return (GetRewardData(mainRewardsIndexes[fieldResetCount]), finishedField);
        return mainRewardsIndexes is [.., var last] ? (GetRewardData(last), true) : (null, true);
    }

    /// <param name="dataIndex">An index in <see cref="EventMainRewardData.AllRewards"/>, as in <see cref="mainRewardsIndexes"/>.</param>
    EventMainRewardData.RewardItem? GetRewardData(int dataIndex) => Data.mainReward.AllRewards.ElementAtOrDefault(dataIndex);

    /// <summary>Chooses the main rewards of a run. Leaves out what the player owns, and prefers rewards that weren't offered for a long time.</summary>
    /// <remarks>If too few are left, the other fields keep the index 0 and thus have the default reward.</remarks>
    void CalculateMainRewards()
    {
        var history = GoldDiggerEventResult.MainRewardsInfo;
        mainRewardsIndexes = new int[Data.mainReward.RewardsCount];
        int[] chosen = [.. Data.mainReward.rewards
            .Select((item, position) => (item.reward, index: position + 1))
            .Where(entry => !IsOwned(entry.reward))
            // The time at which the reward was last offered. 0 if it never was.
            .OrderBy(entry => history.GetValueOrDefault(entry.reward.itemId).value)
            .Select(entry => entry.index)
            .Take(mainRewardsIndexes.Length)];
        chosen.CopyTo(mainRewardsIndexes, 0);
    }

    static bool IsOwned(ItemStack reward) => Inventory.InstanceReadonly.Count(reward) > 0 || reward.stackType switch
    {
        StackType.FarmDecor => PlayerMap.InstanceReadonly.objects.CountOf(reward.itemId) > 0,
        StackType.CitySlotSkin => reward.citySlotSkin is { } skin && PlayerCity.InstanceReadonly.HasSkin(skin),
        _ => false,
    };
}
