using Corvane.Modules;

namespace Corvane;

// Chooses the main rewards that a run offers. The stored array mainRewardsIndexes contains them, as indices in EventMainRewardData.AllRewards.
public sealed partial class GoldDiggerEventProgress
{
    /// <summary>The index of the default reward in <see cref="EventMainRewardData.AllRewards"/>.</summary>
    const int DefaultReward = 0;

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

    /// <summary>Replaces offered rewards that the configuration no longer contains with the default reward.</summary>
    void RepairMainRewards()
    {
        var all = Data.mainReward.AllRewards.ToArray();
        mainRewardsIndexes = [.. (mainRewardsIndexes ?? []).Select(index => all.ElementAtOrDefault(index) is null ? DefaultReward : index)];
    }

    /// <summary>Returns whether the player has the reward in the wallet, or has already placed it on the farm or in the town.</summary>
    static bool IsOwned(ItemStack reward) => Inventory.InstanceReadonly.Count(reward) > 0 || reward.stackType switch
    {
        StackType.FarmDecor => PlayerMap.InstanceReadonly.objects.CountOf(reward.itemId) > 0,
        StackType.CitySlotSkin => reward.citySlotSkin is { } skin && PlayerCity.InstanceReadonly.HasSkin(skin),
        _ => false,
    };
}
