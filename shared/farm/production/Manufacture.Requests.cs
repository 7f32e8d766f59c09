namespace Corvane.Modules;

// Requests that fill and empty feed mills.
public sealed partial class Manufacture
{
    /// <summary>Puts items into a mill. If they complete portions of feed, these go into free slots.</summary>
    public sealed class PutItemRequest : Request
    {
        /// <summary>The item to put in. Its amount is ignored.</summary>
        public ItemStack incoming;

        /// <summary>The number of loads to put in. The mill's configuration contains the size of a load.</summary>
        public int multiplier = 1;

        public SceneId sceneId;

        protected override void Process(Manufacture module)
        {
            if (multiplier < 1)
                Fail($"The number of loads is {multiplier}, but must be at least 1");
            module.GetMill(sceneId).Load(incoming, multiplier);
        }
    }

    /// <summary>Collects finished portions of feed from a mill. The response records automatically what the player receives.</summary>
    public sealed class CollectItemsRequest : Request<Inventory.RewardsResponse>
    {
        /// <summary>The indices of the slots to empty.</summary>
        public int[] slots = [];

        public SceneId sceneId;

        protected override void Process(Manufacture module, Inventory.RewardsResponse response)
        {
            var mill = module.GetMill(sceneId);
            // Must come first, because afterwards the slots are empty.
            ReportPortions(mill);
            foreach (int slot in slots)
                mill.Collect(slot);
        }

        /// <summary>Reports the portions to the town week, in which they can bring points. Those with the same feed are reported together.</summary>
        void ReportPortions(ManufactureEntity mill)
        {
            var portions = slots.Select(mill.storage.At).Where(slot => slot.isOccupied);
            // The feed is the first item of a portion.
            foreach (var same in portions.GroupBy(slot => slot.stack!.FirstOrDefault(stack => stack.IsAnyItem)))
                DispatchServerEvent(new CoreEventBehaviour.MillCollect.Event([same.Key], same.Count()));
        }
    }

    /// <summary>Returns a mill for a request that changes it. Fails the request if the object isn't a mill.</summary>
    ManufactureEntity GetMill(SceneId sceneId)
    {
        var mill = buildings[sceneId, readOnly: false];
        if (mill == null)
            RequestBase.Fail($"The object {(int)sceneId} is not a feed mill");
        return mill;
    }
}
