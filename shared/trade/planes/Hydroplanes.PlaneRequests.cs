/*
 * Moves planes through their cycle by changing the stored fields from which Plane derives its
 * state. Sending sets cargo, island and finish time; the landing needs no request, as it only
 * means that the finish time has passed. Emptying the last slot clears these fields, so the plane
 * can fly again. Each handler checks the state first, then spends or awards, and changes the
 * module's data last.
 */
namespace Corvane.Modules;

// The requests that send planes, speed up their flights, unload them and buy more.
public sealed partial class Hydroplanes
{
    public sealed class SendPlaneRequest : Request
    {
        public int planeId;

        /// <summary>The id of the island.</summary>
        public ItemId itemId;

        protected override void Process(Hydroplanes module)
        {
            var plane = module.FindPlane(planeId);
            if (!plane.IsReadyToFly)
                Fail("Plane in wrong state");
            var island = FindIsland(itemId);
            if (!module.IsIslandBought(island))
                Fail($"Island {(int)itemId} not bought");
            if (!module.IsIslandReady(island))
                Fail($"Island {(int)itemId} not ready");

            Inventory.Instance.Spend(island.flyCost, new TransactionInfo(TransactionSource.HydroplaneSend, itemId, planeId));
            // Must be read before lastComeBackTime is overwritten below. For a new plane, it
            // counts from when the player got it.
            var idle = Timestamp.Now - plane.lastComeBackTime;
            // Until the first cargo has been unloaded, planes bring every item of the island.
            plane.award = [.. GetAward(island, random: module.awardsTaken > 0)];
            // lastComeBackTime gets the arrival time already now, because unloading clears
            // finishTime and the next departure still needs the landing time.
            plane.finishTime = plane.lastComeBackTime = Timestamp.Now + island.deliveryTime;
            plane.island = island;
            AnalyticsEvent.HydroMakeOrder(idle).ServerTrack();
            DispatchServerEvent(new PlaneSentEvent(planeId));
        }
    }

    /// <summary>Unloads one cargo slot of a plane.</summary>
    public sealed class GetItemsRequest : Request<Inventory.RewardsResponse>
    {
        public int planeId;
        public int slotIndex;

        protected override void Process(Hydroplanes module, Inventory.RewardsResponse response)
        {
            var plane = module.planes?.At(planeId);
            // The pattern also rejects null, for example before the pier is built.
            if (plane is not { IsFinishFly: true })
                Fail($"Plane {planeId} in wrong state");
            var slot = plane.award!.At(slotIndex);
            if (slot is not { done: false })
                Fail($"Slot {slotIndex} of plane {planeId} in wrong state");
            Inventory.Instance.Award(slot.FullAward, checkStorage: true, new TransactionInfo(TransactionSource.HydroplaneReward, planeId));
            slot.done = true;
            if (!plane.AwardDone)
                return;
            // IsReadyToFly needs both award and finishTime cleared. With only one of them, the
            // plane could neither fly nor be unloaded.
            plane.award = null;
            plane.island = null;
            plane.finishTime = Timestamp.Null;
            // Counts flights, not slots. From the first one on, SendPlaneRequest draws cargo at
            // random.
            module.awardsTaken++;
        }
    }

    public sealed class SpeedupPlaneRequest : SpeedupRequest
    {
        public int planeId;

        protected override void Process(Hydroplanes module)
        {
            var plane = module.FindPlane(planeId);
            if (!plane.IsFlying)
                Fail("Plane in wrong state");
            var info = new TransactionInfo(TransactionSource.HydroplaneSpeedup, planeId);
            if (!SharedUtils.TrySpeedup(plane.finishTime, cash, info, SpeedupType.Hydroplane))
                Fail("Invalid speedup");
            // Both times move, or the next idle time would be measured from the original, later
            // arrival.
            plane.finishTime = plane.lastComeBackTime = Timestamp.Now;
        }
    }

    public sealed class BuyNextPlaneRequest : Request
    {
        protected override void Process(Hydroplanes module)
        {
            if (!module.CanBuy)
                Fail("All planes bought");
            // Depends on planesBought, so it must be read before the increment.
            var price = module.GetNextPlaneCost();
            if (!price.GetRequirement().Satisfied())
                Fail("This plane is locked");
            Inventory.Instance.Spend(price.cost, new TransactionInfo(TransactionSource.HydroplaneBuyPlane, module.CurrentPlaneCount));
            module.planesBought++;
            // Creates the plane itself: with one starting plane and planesBought raised from 1 to
            // 2, the array grows to 3.
            module.TryUpdatePlanes();
        }
    }

    Plane FindPlane(int planeId)
    {
        var plane = planes?.At(planeId);
        if (plane == null)
            RequestBase.Fail($"No plane {planeId}");
        return plane;
    }
}
