using Corvane.Modules;

namespace Corvane;

// The rewards below the cells. They come from pools: the rewards of a pool are found in random order, and the next pool follows when it is empty.
// The stored state is in the main part of this class: currentPoolIndex (-1 before the first pool) and rewardsPool (what is left in the pool).
public sealed partial class GoldDiggerEventProgress
{
    public bool HasNextPool => currentPoolIndex < Data.field.pools.Length - 1;

    /// <summary>Returns for each reward how much the player has found in the current field, and how much the field contains.</summary>
    /// <remarks>If the pools have started again in this field, only the rewards found since then count.</remarks>
    public IEnumerable<(ItemStack Received, int Total)> GetRewardsCount()
    {
        for (int i = 0; i < Data.field.pools.Length; i++)
        {
            var rewards = Data.field.pools[i].rewards;
            for (int j = 0; j < rewards.Length; j++)
            {
                var item = rewards[j].item;
                int all = rewards[j].repeat;
                int left = i.CompareTo(currentPoolIndex) switch
                {
                    < 0 => 0, // The pool is empty.
                    0 => rewardsPool.Count(drawn => drawn == j),
                    > 0 => all, // The player hasn't got to this pool yet.
                };
                yield return (item.WithAmount(item.amount * (all - left)), item.amount * all);
            }
        }
    }

    /// <summary>Gives the player the next reward of the pools and, if the player can pay for it, also the field's main reward.</summary>
    CellReward GetReward(TransactionInfo info)
    {
        if (rewardsPool.Count == 0)
            RefillPool();
        int drawn = rewardsPool[0];
        rewardsPool.RemoveAt(0);
        openedCellsThisField++;

        var stack = Data.field.pools[currentPoolIndex].rewards[drawn].item;
        ItemStack[] found = GameData.As<DropTable>(stack.itemId) is { } chest ? [.. chest.Drop()] : [stack];
        Inventory.Instance.Award(found, checkStorage: false, info);
        // The player gets both rewards, but the response names only one of them. The main reward takes precedence.
        return TryBuyNextMainReward(out var mainReward)
            ? new(mainReward.exists ? [mainReward] : [], drawn, isMainReward: true)
            : new(found, drawn, isMainReward: false);
    }

    /// <summary>Goes on to the next pool. If there are more cells than rewards, because cells were added during the event, the pools start again.</summary>
    void RefillPool()
    {
        bool hasRewards = CreateNextPool() || RestartPools();
        if (!hasRewards)
            RequestBase.Fail("Cannot create next rewards pool");
    }

    /// <summary>Buys the next main reward if the event does this automatically, and the player has enough keys.</summary>
    /// <param name="reward">The reward that the player has received. Empty if the configuration has an empty main reward.</param>
    bool TryBuyNextMainReward(out ItemStack reward)
    {
        reward = ItemStack.None;
        if (!Data.mainReward.AutoCollect)
            return false;
        int next = Enumerable.Range(0, mainRewardsIndexes.Length).FirstOrDefault(IsAvailableReward, -1);
        return TryGetMainReward(next, out reward); // Refuses -1.
    }

    /// <summary>Goes on to the next pool that contains rewards.</summary>
    /// <returns>False if there is none.</returns>
    bool CreateNextPool()
    {
        while (HasNextPool)
        {
            // Damaged profiles may contain an even lower index than -1.
            currentPoolIndex = Math.Max(0, currentPoolIndex + 1);
            rewardsPool = Data.field.pools[currentPoolIndex].GetPool();
            if (rewardsPool.Count > 0)
                return true;
        }
        return false;
    }

    /// <summary>Starts with the first pool that contains rewards.</summary>
    /// <returns>False if there is none.</returns>
    bool RestartPools()
    {
        currentPoolIndex = -1;
        return CreateNextPool();
    }

    /// <summary>Discards the stored pool if it doesn't fit the configuration, because the player couldn't dig any more. The pools then start again.</summary>
    void RepairPool()
    {
        rewardsPool ??= [];
        if (rewardsPool.Count == 0)
            return;
        var rewards = Data.field.pools.ElementAtOrDefault(currentPoolIndex)?.rewards ?? [];
        if (rewardsPool.TrueForAll(drawn => drawn >= 0 && drawn < rewards.Length))
            return;
        rewardsPool.Clear();
        currentPoolIndex = -1;
    }

    /// <summary>The result of digging one cell.</summary>
    public readonly struct CellReward(ItemStack[] reward, int simpleRewardIndex, bool isMainReward)
    {
        public readonly ItemStack[] reward = reward;

        /// <summary>The reward below the cell, as an index in the current pool.</summary>
        public readonly int simpleRewardIndex = simpleRewardIndex;

        /// <summary>Whether <see cref="reward"/> contains the field's main reward instead of the reward below the cell. The player gets both.</summary>
        public readonly bool isMainReward = isMainReward;
    }
}
