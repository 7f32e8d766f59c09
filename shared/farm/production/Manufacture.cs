namespace Corvane.Modules;

/// <summary>The feed mills. Items that the player puts into a mill give points, and enough points make a portion of feed.</summary>
public sealed partial class Manufacture : Module<Manufacture>, IModuleValidate, IServerEventObserver<TutorialStartEvent>
{
    /// <summary>The text of a notification that the player can make feed. Not used at present.</summary>
    public static readonly Lkey ManufactureReady = "Time to make feed!";

    /// <summary>The state of each mill. Created when the player places the mill or, if it is missing, when it is first read.</summary>
    public ManufactureBuildings buildings { get; internal set; } = new();

    public bool NeedValidate => buildings.Values.Any(mill => mill.storage.Length != mill.Settings.slotCount);

    public override void Deserialize(SerializeMode mode)
    {
        buildings ??= new();
        DroppedContent.Remove(buildings, mill => mill.id);
        foreach (var mill in buildings.Values)
            mill.RemoveInvalidPortions();
    }

    /// <summary>Adapts all mills to the configured number of slots. Portions from removed slots go to the player.</summary>
    public void Validate(bool reconnecting)
    {
        foreach (var mill in buildings.Values)
            mill.ResizeStorage();
    }

    /// <summary>Returns a mill for reading, or null if the object isn't a mill.</summary>
    public ManufactureEntity? GetManufacture(SceneId sceneId) => buildings[sceneId];

    /// <summary>Fills a mill when the feed tutorial starts, except for three loads of wheat that the player then adds.</summary>
    bool IServerEventObserver<TutorialStartEvent>.Event(TutorialStartEvent data)
    {
        if (data.id != TutorialId.FeedMill)
            return false;
        var mill = buildings.Values.FirstOrDefault(mill => mill.Data.SupportTutorial);
        if (mill == null)
            return false;
        mill.fill = mill.Data.GetTutorialStartFill(out _);
        return true;
    }

    /// <summary>Returns a mill for a request that changes it. Fails the request if the object isn't a mill.</summary>
    ManufactureEntity GetMill(SceneId sceneId)
    {
        var mill = buildings[sceneId, readOnly: false];
        if (mill == null)
            RequestBase.Fail($"The object {(int)sceneId} is not a feed mill");
        return mill;
    }

    public sealed class ManufactureBuildings : SceneIdCollection<ManufactureEntity>
    {
        public override ManufactureEntity? DefaultValue(SceneId key) => Create(key);

        /// <summary>Creates and stores the state of a mill. Returns null if the object isn't a mill.</summary>
        public ManufactureEntity? Create(SceneId key)
        {
            if (PlayerMap.InstanceReadonly.objects[key] is not PlayerBuilding { data: ManufactureData { manufacture: { } settings } data })
                return null;
            var mill = new ManufactureEntity { id = data.itemId, storage = new StorageSlot[settings.slotCount] };
            this[key] = mill;
            return mill;
        }
    }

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
        public int[] slots = [];
        public SceneId sceneId;

        protected override void Process(Manufacture module, Inventory.RewardsResponse response)
        {
            var mill = module.GetMill(sceneId);
            // The town week counts portions with the same feed together. The feed is the first item of a portion. This must happen before the portions
            // are collected, because then their slots are empty.
            var portions = slots.Select(mill.storage.At).Where(slot => slot.isOccupied)
                .GroupBy(slot => slot.stack!.FirstOrDefault(stack => stack.IsAnyItem));
            foreach (var same in portions)
                DispatchServerEvent(new CoreEventBehaviour.MillCollect.Event([same.Key], same.Count()));
            foreach (int slot in slots)
                mill.Collect(slot);
        }
    }
}
