namespace Corvane.Modules;

// The requests that buy islands.
public sealed partial class Hydroplanes
{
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
