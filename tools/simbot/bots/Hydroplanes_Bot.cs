/*
 * Runs the plane cycle: send a ready plane to a useful island, collect its award slot by slot
 * after the flight, and spend what is left on more planes and islands. Sending links the module to
 * the rest of the bot through the shared context, which says which awards are useful and remembers
 * the goods missing for a flight. All requests depend on the planes array and return null while it
 * is null.
 */
namespace Source.Bot;

/// <summary>Sends planes to islands, to get goods that other actions need.</summary>
public sealed class Hydroplanes_Bot : BotModule<Hydroplanes>
{
    public sealed class SendPlaneRequest : BotRequest<Hydroplanes.SendPlaneRequest>
    {
        protected override Hydroplanes.SendPlaneRequest? Setup(CorvaneRequestContext context)
        {
            // The island is chosen before a plane is looked for. This way the goods missing for a
            // flight are remembered even while no plane is ready.
            if (InstanceReadonly.planes is not { } planes || GetUsefulIsland(context) is not { } island)
                return null;
            int plane = Array.FindIndex(planes, plane => plane is { IsReadyToFly: true });
            if (plane < 0)
                return null;
            context.shared.MarkItemsAsStarted(island.award.Select(award => award.award), priority: 0);
            return new() { planeId = plane, itemId = island.itemId };
        }

        /// <summary>
        /// Returns the first island that qualifies, not the most urgent one. The flight cost is
        /// checked one step above the award's priority: for an award needed at 4, missing goods are
        /// remembered at 5. Islands that aren't ready or useful never reach that check, so they
        /// create no demand.
        /// </summary>
        static HydroplaneIslandData? GetUsefulIsland(CorvaneRequestContext context)
        {
            foreach (var island in HydroplaneData.Instance.Islands)
                if (InstanceReadonly.IsIslandReady(island) && context.shared.IsUseful(island.award.Select(award => award.award), out int priority)
                    && context.Enough(island.flyCost, priority + 1))
                    return island;
            return null;
        }
    }

    public sealed class GetItemsRequest : BotRequest<Hydroplanes.GetItemsRequest>
    {
        protected override Hydroplanes.GetItemsRequest? Setup(CorvaneRequestContext context)
        {
            for (int i = 0; i < InstanceReadonly.planes?.Length; i++)
            {
                if (InstanceReadonly.planes[i] is not { IsFinishFly: true } plane)
                    continue;
                // Each request empties one slot. A slot that doesn't fit is passed over, so a
                // later one, or another plane, can still be unloaded.
                int index = Array.FindIndex(plane.award!, award => !award.done && context.shared.inventory.EnoughStorageLimit(award.FullAward));
                if (index >= 0)
                    return new() { planeId = i, slotIndex = index };
            }
            return null;
        }
    }

    public sealed class BuyNextPlaneRequest : BotRequest<Hydroplanes.BuyNextPlaneRequest>
    {
        protected override Hydroplanes.BuyNextPlaneRequest? Setup(CorvaneRequestContext context)
        {
            if (InstanceReadonly is not { planes: not null, CanBuy: true })
                return null;
            var next = InstanceReadonly.GetNextPlaneCost();
            return next.GetRequirement().Satisfied() && context.Enough(next.cost, priority: 0) ? new() : null;
        }
    }

    public sealed class BuyIslandRequest : BotRequest<Hydroplanes.BuyIslandRequest>
    {
        protected override Hydroplanes.BuyIslandRequest? Setup(CorvaneRequestContext context)
        {
            if (InstanceReadonly.planes == null)
                return null;
            // The requirement is tested before the cost, so that islands the player can't buy yet
            // don't add their cost to the goods wanted.
            foreach (var island in HydroplaneData.Instance.Islands)
                if (!InstanceReadonly.IsIslandBought(island) && island.GetRequirement().Satisfied() && context.Enough(island.islandCost, priority: 0))
                    return new() { itemId = island.itemId };
            return null;
        }
    }
}
