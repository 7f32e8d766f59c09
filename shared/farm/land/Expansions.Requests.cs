namespace Corvane.Modules;

// Requests that buy, clear and open expansions, in this order: BeginUnlockExpansion takes the price and starts the clearing. When its time has
// passed, or the player has paid diamonds for SpeedupUnlockExpansion, EndUnlockExpansion opens the land.
public sealed partial class Expansions
{
    /// <summary>Buys an expansion and begins to clear it. An expansion that needs no clearing opens at once.</summary>
    public sealed class BeginUnlockExpansion : Request
    {
        public ExpansionId id;

        protected override void Process(Expansions module)
        {
            var price = GetPrice(module);
            Inventory.Instance.Spend(price.cost, new TransactionInfo(TransactionSource.FarmExpansionUnlock, (int)id));
            // Not reported to analytics and the town week, which count only expansions that were cleared.
            if (price.time.IsZero)
                module.Open(id);
            else
                module.inProgress[id] = new() { order = module.GetUnlockOrder(id), endTime = Timestamp.Now + price.time };
        }

        /// <summary>Returns the price and the duration of the clearing. Fails the request if the player can't buy the expansion.</summary>
        FarmExpansionRequirements GetPrice(Expansions module)
        {
            if (id < 0 || (int)id >= Zones.Length)
                Fail($"Undefined expansion id {(int)id}");
            if (module.GetState(id) != UnlockState.Locked)
                Fail("Already unlocked");
            var neighbours = Zones[(int)id].neighbours;
            if (!neighbours.Any(neighbour => module.GetState((ExpansionId)neighbour) == UnlockState.Unlocked))
                Fail($"Need to unlock at least one neighbour extension {string.Join(",", neighbours)}");
            var price = module.GetRequirements(id);
            if (price == null)
                Fail($"The configuration has no price for expansion {(int)id}");
            var requirement = price.prerequisites.GetRequirement();
            if (!requirement.Satisfied())
                Fail($"Requirements for expansion {(int)id}: {requirement}");
            return price;
        }
    }

    /// <summary>Finishes the clearing of an expansion for diamonds. <see cref="EndUnlockExpansion"/> must follow to open the expansion.</summary>
    public sealed class SpeedupUnlockExpansion : SpeedupRequest
    {
        public ExpansionId id;

        protected override void Process(Expansions module)
        {
            var progress = module.GetProgress(id);
            var info = new TransactionInfo(TransactionSource.FarmExpansionSpeedup, (int)id);
            if (!SharedUtils.TrySpeedup(progress.endTime, cash, info))
                Fail("Not enough cash to speed up");
            progress.endTime = Timestamp.Now;
        }
    }

    /// <summary>Opens an expansion whose clearing is finished.</summary>
    public sealed class EndUnlockExpansion : Request
    {
        public ExpansionId id;

        protected override void Process(Expansions module)
        {
            var progress = module.GetProgress(id);
            if (!progress.endTime.Passed)
                Fail("Unlock not ready");
            // Marks the timer as outdated, so that Validate removes it later.
            progress.endTime = Timestamp.Null;
            module.Open(id);
            AnalyticsEvent.FarmExpansionEnd(Zones[(int)id], id, module.UnlockedExpansions.Count()).ServerTrack();
            CoreEventBehaviour.TrySimpleDispatch(CoreEventBuilderDayData.EventType.FarmExtension, ItemId.None, 1);
        }
    }

    /// <summary>Returns the state of a running clearing. Fails the request if the expansion isn't being cleared.</summary>
    UnlockProgress GetProgress(ExpansionId id)
    {
        if (GetState(id) != UnlockState.InProgress)
            RequestBase.Fail("Unlock not started");
        return inProgress[id, readOnly: false]!;
    }
}
