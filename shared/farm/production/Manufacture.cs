namespace Corvane.Modules;

/// <summary>The player's feed mills. Items that the player puts into a mill give points, and enough points make a portion of feed.</summary>
/// <remarks>Each mill is a <see cref="ManufactureEntity"/>. The requests that fill and empty them are in Manufacture.Requests.cs.</remarks>
public sealed partial class Manufacture : Module<Manufacture>, IModuleValidate, IServerEventObserver<TutorialStartEvent>
{
    /// <summary>The text for a reminder that the player can make feed. It is already translated, but no reminder uses it yet.</summary>
    public static readonly Lkey ManufactureReady = "Time to make feed!";

    public ManufactureBuildings buildings { get; internal set; } = new();

    /// <summary>Whether the configured number of slots has changed, so that <see cref="Validate"/> must adapt a mill.</summary>
    public bool NeedValidate => buildings.Values.Any(mill => mill.storage.Length != mill.Settings.slotCount);

    public override void Deserialize(SerializeMode mode)
    {
        buildings ??= new();
        // Comes first, because a mill without a record can't be repaired.
        DroppedContent.Remove(buildings, mill => mill.id);
        foreach (var mill in buildings.Values)
            mill.Repair();
    }

    /// <summary>Adapts all mills to the configured number of slots, after a login. Portions from removed slots go to the player.</summary>
    /// <param name="reconnecting">Not used.</param>
    public void Validate(bool reconnecting)
    {
        foreach (var mill in buildings.Values)
            mill.ResizeStorage();
    }

    /// <summary>Returns a mill for reading, or null if the object isn't a mill.</summary>
    public ManufactureEntity? GetManufacture(SceneId sceneId) => buildings[sceneId];

    /// <summary>Fills a mill when the feed tutorial starts, except for three loads of wheat that the player then adds.</summary>
    /// <returns>Whether the module has changed.</returns>
    bool IServerEventObserver<TutorialStartEvent>.Event(TutorialStartEvent data)
    {
        if (data.id != TutorialId.FeedMill)
            return false;
        var mill = buildings.Values.FirstOrDefault(mill => mill.Data.SupportTutorial);
        if (mill == null)
            return false;
        mill.fill = mill.Data.GetTutorialStartFill(points: out _);
        return true;
    }

    /// <summary>The state of each mill.</summary>
    public sealed class ManufactureBuildings : SceneIdCollection<ManufactureEntity>
    {
        /// <summary>Creates the state of a mill that the profile lacks. Rarely needed, because <see cref="PlayerMap"/> creates it with the building.</summary>
        /// <remarks>Also stores the state, although the base class wouldn't do so. Otherwise, what a request changes in it would be lost.</remarks>
        public override ManufactureEntity? DefaultValue(SceneId key) => CreateFor(key);

        /// <summary>Creates and stores the state of a mill. Returns null if the object isn't a mill.</summary>
        public ManufactureEntity? CreateFor(SceneId building)
        {
            var placed = PlayerMap.InstanceReadonly.objects[building] as PlayerBuilding;
            if (placed?.data is not ManufactureData { manufacture: { } settings } data)
                return null;
            var mill = new ManufactureEntity { id = data.itemId, storage = new StorageSlot[settings.slotCount] };
            this[building] = mill;
            return mill;
        }
    }
}
