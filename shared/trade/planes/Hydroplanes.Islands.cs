namespace Corvane.Modules;

// Which islands the player has and what they yield, and the requests that buy islands.
public sealed partial class Hydroplanes
{
    /// <summary>Returns whether the island belongs to the player. Some islands do from the start.</summary>
    public bool IsIslandBought(HydroplaneIslandData island) => island.allowOnStart || HasPaidFor(island);

    /// <summary>Returns whether planes can fly to the island now. After the player has bought an island, this takes some time.</summary>
    public bool IsIslandReady(HydroplaneIslandData island) =>
        island.allowOnStart || boughtIslands?.TryGetValue(island.itemId, out var readyTime) == true && readyTime.Passed;

    /// <summary>Returns whether an island that the player has paid for yields the item. Ships can ask for such items.</summary>
    public bool CanGet(ItemData item) => Yields(item, HasPaidFor);

    /// <summary>Returns whether planes can bring the item now, or when a bought island is ready. Ships can ask for products made of such items.</summary>
    public bool CanFetch(ItemData item) => Yields(item, island => HasPaidFor(island) || island.allowOnStart && planes != null);

    bool HasPaidFor(HydroplaneIslandData island) => boughtIslands?.ContainsKey(island.itemId) == true;

    /// <summary>Returns whether one of the wanted islands yields the item.</summary>
    static bool Yields(ItemData item, Func<HydroplaneIslandData, bool> isWanted) =>
        Config.GetAllRewards().Any(reward => reward.Award.itemId == item.itemId && isWanted(reward.Island));

    public sealed class BuyIslandRequest : Request
    {
        public ItemId itemId;

        protected override void Process(Hydroplanes module)
        {
            var island = FindIsland(itemId);
            if (!island.GetRequirement().Satisfied())
                Fail($"Island {(int)itemId} has requirements");
            if (module.IsIslandBought(island))
                Fail($"Island {(int)itemId} already bought");
            Inventory.Instance.Spend(island.islandCost, new TransactionInfo(TransactionSource.HydroplaneBuyIsland, itemId));
            (module.boughtIslands ??= new())[itemId] = Timestamp.Now + island.unlockTime;
        }
    }

    /// <summary>Makes a bought island available at once, for diamonds.</summary>
    public sealed class SpeedupIslandRequest : SpeedupRequest
    {
        public ItemId itemId;

        protected override void Process(Hydroplanes module)
        {
            var island = FindIsland(itemId);
            if (!module.IsIslandBought(island))
                Fail($"Island {(int)itemId} not bought");
            if (module.IsIslandReady(island))
                Fail($"Island {(int)itemId} ready");
            var ready = module.boughtIslands![itemId];
            if (!SharedUtils.TrySpeedup(ready, cash, new TransactionInfo(TransactionSource.HydroplaneSpeedUpIsland, itemId)))
                Fail("Invalid speedup");
            module.boughtIslands[itemId] = Timestamp.Now;
        }
    }

    static HydroplaneIslandData FindIsland(ItemId itemId)
    {
        var island = Config.GetIslandByItemId(itemId);
        if (island == null)
            RequestBase.Fail($"No island {(int)itemId}");
        return island;
    }
}
