using System.Diagnostics.CodeAnalysis;
using Corvane.Modules;

namespace Corvane;

// The main rewards of a run. In each field, the player can buy one of them with keys, and can then go on to the next field.
// The stored array mainRewardsIndexes contains the rewards that this run offers, as indices in the configuration, and MainRewards looks them up.
// A "rewardIndex" is a position in both.
public sealed partial class GoldDiggerEventProgress
{
    /// <summary>The index of the default reward in <see cref="EventMainRewardData.AllRewards"/>.</summary>
    const int DefaultReward = 0;

    /// <summary>The rewards that this run offers. None is left out here, because <see cref="RepairMainRewards"/> replaces those that no longer exist.</summary>
    public IEnumerable<EventMainRewardData.RewardItem> MainRewards =>
        mainRewardsIndexes.Select(index => Data.mainReward.AllRewards.ElementAtOrDefault(index)).OfType<EventMainRewardData.RewardItem>();

    /// <summary>Whether the player hasn't received all main rewards of the run yet.</summary>
    public bool HasAvailableMainRewards => receivedMainRewards.Count < mainRewardsIndexes.Length;

    public ItemStack MainRewardCost => Data.mainReward.Currency.CurrencyStack.WithAmount(Data.mainReward.Cost);

    /// <summary>Whether the player can buy a main reward now: one in each field, if there are enough keys.</summary>
    public bool CanGetMainReward => !finishedField && HasAvailableMainRewards && Inventory.InstanceReadonly.Enough(MainRewardCost);

    /// <summary>Returns whether the player hasn't received a reward yet.</summary>
    public bool IsAvailableReward(int rewardIndex) => !receivedMainRewards.Contains(rewardIndex);

    /// <summary>Looks up a main reward, without buying it. Returns false if there is none with this index.</summary>
    public bool TryGetRewardByIndex(int rewardIndex, [NotNullWhen(true)] out EventMainRewardData.RewardItem? reward)
    {
        reward = MainRewards.ElementAtOrDefault(rewardIndex);
        return reward != null;
    }

    /// <summary>Buys a main reward: takes its price, gives it to the player, and finishes the current field.</summary>
    /// <returns>False if <see cref="CanGetMainReward"/> is false, or if no reward has this index. Nothing has changed then.</returns>
    /// <exception cref="AssertionException">The player has already received this reward, or the configuration no longer contains it.</exception>
    public bool TryGetMainReward(int rewardIndex, out ItemStack reward)
    {
        reward = ItemStack.None;
        if (!CanGetMainReward || rewardIndex < 0 || rewardIndex >= mainRewardsIndexes.Length)
            return false;
        if (!IsAvailableReward(rewardIndex))
            throw new AssertionException($"Main reward with index={rewardIndex} is already received");
        if (!TryGetRewardByIndex(rewardIndex, out var item))
            throw new AssertionException($"Main reward index={rewardIndex} is not valid. Amount of rewards: {mainRewardsIndexes.Length}");

        reward = item.reward;
        FinishField(rewardIndex);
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
        int last = mainRewardsIndexes.Length - 1;
        bool hasReceivedAll = fieldResetCount > last;
        return (MainRewards.ElementAtOrDefault(Math.Min(fieldResetCount, last)), finishedField || hasReceivedAll);
    }

    /// <summary>Stores that the player has received the main reward of the current field.</summary>
    void FinishField(int rewardIndex)
    {
        finishedField = true;
        mainRewardReceivedMove = openedCellsThisField;
        receivedMainRewards.Add(rewardIndex);
    }

    /// <summary>Replaces offered rewards that the configuration no longer contains with the default reward.</summary>
    void RepairMainRewards()
    {
        var all = Data.mainReward.AllRewards.ToArray();
        mainRewardsIndexes = [.. (mainRewardsIndexes ?? []).Select(index => all.ElementAtOrDefault(index) is null ? DefaultReward : index)];
    }

    /// <summary>Chooses the main rewards of a run. Leaves out what the player owns, and prefers rewards that weren't offered for a long time.</summary>
    void CalculateMainRewards()
    {
        var lastOffers = GoldDiggerEventResult.MainRewardsInfo;
        int count = Data.mainReward.RewardsCount;
        var chosen = Data.mainReward.AllRewards.Index()
            .Where(entry => entry.Index != DefaultReward && !IsOwned(entry.Item.reward))
            // Rewards that were never offered come first.
            .OrderBy(entry => lastOffers.GetValueOrDefault(entry.Item.reward.itemId, Timestamp.Null))
            .Select(entry => entry.Index)
            .Take(count)
            .ToList();
        while (chosen.Count < count)
            chosen.Add(DefaultReward);
        mainRewardsIndexes = [.. chosen];
    }

    /// <summary>Returns whether the player has the reward in the wallet, or has already placed it on the farm or in the town.</summary>
    static bool IsOwned(ItemStack reward) => Inventory.InstanceReadonly.Count(reward) > 0 || reward.stackType switch
    {
        StackType.FarmDecor => PlayerMap.InstanceReadonly.objects.CountOf(reward.itemId) > 0,
        StackType.CitySlotSkin => reward.citySlotSkin is { } skin && PlayerCity.InstanceReadonly.HasSkin(skin),
        _ => false,
    };
}
