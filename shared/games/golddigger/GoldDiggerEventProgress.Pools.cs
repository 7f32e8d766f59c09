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
        for (int pool = 0; pool < Data.field.pools.Length; pool++)
        {
            var rewards = Data.field.pools[pool].rewards;
            for (int index = 0; index < rewards.Length; index++)
            {
                var item = rewards[index].item;
                int found = rewards[index].repeat - CountLeft(pool, index);
                yield return (item.WithAmount(item.amount * found), item.amount * rewards[index].repeat);
            }
        }
    }

    /// <summary>Returns how many times the player can still find a reward.</summary>
    /// <param name="pool">The index of the reward's pool.</param>
    /// <param name="index">The index of the reward in its pool.</param>
    int CountLeft(int pool, int index)
    {
        if (pool < currentPoolIndex)
            return 0;
        if (pool > currentPoolIndex)
            return Data.field.pools[pool].rewards[index].repeat;
        return rewardsPool.Count(left => left == index);
    }

    /// <summary>Gives the player the reward below a cell. Then buys the field's main reward, if that is automatic and the player has enough keys.</summary>
    CellReward GetReward(TransactionInfo info)
    {
        int index = TakeFromPool();
        openedCellsThisField++;
        var stack = Data.field.pools[currentPoolIndex].rewards[index].item;
        ItemStack[] found = GameData.As<DropTable>(stack.itemId) is { } chest ? [.. chest.Drop()] : [stack];
        Inventory.Instance.Award(found, checkStorage: false, info);

        if (TryAutoCollect() is not { } mainReward)
            return new(found, index, isMainReward: false);
        // The configured main reward can be empty.
        return new(mainReward.exists ? [mainReward] : [], index, isMainReward: true);
    }

    /// <summary>Takes the next reward out of the current pool, and returns its index there. If the pool is empty, goes on to the next one.</summary>
    int TakeFromPool()
    {
        // If cells were added during the event, there are more cells than rewards. The pools then start again.
        bool hasRewards = rewardsPool.Count > 0 || CreateNextPool() || RestartPools();
        if (!hasRewards)
            RequestBase.Fail("Cannot create next rewards pool");
        int index = rewardsPool[0];
        rewardsPool.RemoveAt(0);
        return index;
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
        if (rewardsPool.TrueForAll(index => index >= 0 && index < rewards.Length))
            return;
        rewardsPool.Clear();
        currentPoolIndex = -1;
    }

    /// <summary>The result of digging one cell.</summary>
    /// <param name="reward">The reward that the client shows.</param>
    /// <param name="simpleRewardIndex">The reward below the cell, as an index in the current pool.</param>
    /// <param name="isMainReward">Whether <paramref name="reward"/> is the field's main reward. The player also gets the reward below the cell.</param>
    public readonly record struct CellReward(ItemStack[] reward, int simpleRewardIndex, bool isMainReward);
}
