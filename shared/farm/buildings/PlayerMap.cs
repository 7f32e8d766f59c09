namespace Corvane.Modules;

/// <summary>All objects on the farm, such as buildings and decorations, and the objects that the player has placed in the town.</summary>
[ModuleVersion(3)]
public sealed partial class PlayerMap : Module<PlayerMap>, IModuleValidate
{
    public PlayerMapCollection objects { get; internal set; } = new();

    /// <summary>The index of the next object in <see cref="HomeSceneData.hardSpawn"/> that must be added to this farm.</summary>
    public int lastHardSpawn { get; internal set; }

    /// <summary>The highest id of all objects on the farm.</summary>
    [field: NonSerialized]
    public SceneId lastId { get; private set; }

    /// <summary>The minimum <see cref="MigrationReward.moduleVersion"/> of the rewards that the player can still collect. 0 if there are none.</summary>
    public int migrationRewardV { get; internal set; }

    public bool NeedValidate => lastHardSpawn < Scene.hardSpawn.Length;

    static HomeSceneData Scene => GlobalConfigs.Instance!.homeScene!;

    /// <summary>Returns the building whose construction step ends first, or None if no construction is running.</summary>
    /// <remarks>That is the cheapest one to finish now, because the price depends on the remaining time.</remarks>
    public static SceneId FindCheapestSpeedUp()
    {
        var first = SceneId.None;
        var firstTime = Timestamp.Maximum;
        foreach (var (key, entity) in InstanceReadonly.objects)
            if (entity is PlayerBuilding { stepTime: { IsActive: true } time } && time < firstTime)
                (first, firstTime) = (key, time);
        return first;
    }

    public override void ServerCreate()
    {
        foreach (var placed in Scene.initialMap)
            Spawn(placed, spawnBuilt: true);
        Roads.Instance.SetRoads(Scene.startRoads);
        lastHardSpawn = Scene.hardSpawn.Length;
        UpdateLastId();
    }

    public override void Deserialize(SerializeMode mode)
    {
        objects ??= new();
        DroppedContent.Remove(objects, entity => entity.id);
        UpdateLastId();
        if (mode == SerializeMode.Server)
            Validate(reconnecting: false);
    }

    public override void NotifyChanges()
    {
        objects.ChangeElements();
        base.NotifyChanges();
    }

    /// <summary>Places the objects that were added to <see cref="HomeSceneData.hardSpawn"/> since the farm was last loaded.</summary>
    /// <param name="reconnecting">Not used.</param>
    public void Validate(bool reconnecting)
    {
        // Damaged profiles can contain a negative index.
        lastHardSpawn = Math.Max(lastHardSpawn, 0);
        while (lastHardSpawn < Scene.hardSpawn.Length)
        {
            var placed = Scene.hardSpawn[lastHardSpawn];
            lastHardSpawn++;
            Spawn(placed, spawnBuilt: false);
        }
    }

    public SceneId Spawn(SceneObjectData placed, bool spawnBuilt) =>
        Spawn(placed.entityData!, placed.x, placed.y, placed.flip, spawnBuilt);

    /// <summary>Places a new object. The caller must check whether the position is free.</summary>
    /// <param name="config">The record of the object.</param>
    /// <param name="x">The horizontal position, in cells.</param>
    /// <param name="y">The vertical position, in cells.</param>
    /// <param name="flip">Whether the object is mirrored.</param>
    /// <param name="spawnBuilt">Whether a building is finished at once. Otherwise, its construction starts.</param>
    public SceneId Spawn(PlayerEntityData config, float x, float y, bool flip, bool spawnBuilt)
    {
        var entity = (PlayerEntity)SharedUtils.New(config.objectType);
        entity.id = config.itemId;
        (entity.x, entity.y) = (x, y);
        entity.d = flip;
        lastId++;
        var sceneId = lastId;
        objects.AddEntity(sceneId, entity);
        entity.Spawn(sceneId, objects.GetPerInstanceData(sceneId), spawnBuilt);
        ResetProduction(sceneId);
        return sceneId;
    }

    /// <summary>Finds the highest id again. If the newest object was removed, the next object gets its id.</summary>
    public void UpdateLastId()
    {
        lastId = SceneId.None;
        foreach (var id in objects.Keys)
            if (id > lastId)
                lastId = id;
    }

    public bool TryDeleteEntity(SceneId id)
    {
        if (!objects.Remove(id))
            return false;
        UpdateLastId();
        return true;
    }

    /// <summary>Returns whether the farm contains an object of this kind. Buildings count only if they are finished.</summary>
    public bool HaveEntity(ItemId id) =>
        objects.GetAllEntityById(id).Any(pair => pair.Value is not PlayerBuilding { IsBuilt: false });

    /// <summary>Returns whether the farm contains a finished building of this kind. Unlike in <see cref="HaveEntity"/>, other objects never count.</summary>
    public bool HaveBuildingEntity(ItemId id) =>
        objects.GetAllEntityById(id).Any(pair => pair.Value is PlayerBuilding { IsBuilt: true });

    /// <summary>Creates the production of a new object, if it is a production building or a mill.</summary>
    static void ResetProduction(SceneId sceneId)
    {
        // Ids are reused, so the production of a removed building may still be stored under the new object's id.
        Recipes.Instance.buildings.Remove(sceneId);
        Manufacture.Instance.buildings.Remove(sceneId);
        // These do nothing for other kinds of objects.
        Recipes.Instance.buildings.Create(sceneId);
        Manufacture.Instance.buildings.Create(sceneId);
    }
}
