namespace Corvane.Modules;

/// <summary>All objects on the farm, such as buildings and decorations, and the objects that the player has placed in the town.</summary>
[ModuleVersion(3)]
public sealed partial class PlayerMap : Module<PlayerMap>
{
    public PlayerMapCollection objects { get; internal set; } = new();

    /// <summary>The highest id of all objects, or None if there are no objects. Not stored, but found again after loading.</summary>
    public SceneId lastId { get; private set; }

    static HomeSceneData Scene => GlobalConfigs.Instance!.homeScene!;

    /// <summary>Creates the farm of a new player.</summary>
    public override void ServerCreate()
    {
        foreach (var placed in Scene.initialMap)
            Spawn(placed, spawnBuilt: true);
        Roads.Instance.SetRoads(Scene.startRoads);
        SkipHardSpawn();
    }

    public override void Deserialize(SerializeMode mode)
    {
        objects ??= new();
        DroppedContent.Remove(objects, entity => entity.id);
        UpdateLastId();
        if (mode == SerializeMode.Server)
            Validate(reconnecting: false); // Adds objects that a new version of the game has brought.
    }

    public override void NotifyChanges()
    {
        objects.ChangeElements();
        base.NotifyChanges();
    }

    /// <summary>Places a new object that the configuration defines, with its position.</summary>
    public SceneId Spawn(SceneObjectData placed, bool spawnBuilt) =>
        Spawn(placed.entityData!, placed.x, placed.y, placed.flip, spawnBuilt);

    /// <summary>Places a new object. The caller must check whether the position is free.</summary>
    /// <param name="config">The record of the object.</param>
    /// <param name="x">The horizontal position, in cells.</param>
    /// <param name="y">The vertical position, in cells.</param>
    /// <param name="flip">Whether the object is mirrored.</param>
    /// <param name="spawnBuilt">Whether a building is finished at once. Otherwise, its construction starts.</param>
    /// <returns>The id of the new object.</returns>
    public SceneId Spawn(PlayerEntityData config, float x, float y, bool flip, bool spawnBuilt)
    {
        var entity = (PlayerEntity)SharedUtils.New(config.objectType);
        entity.id = config.itemId;
        (entity.x, entity.y) = (x, y);
        entity.d = flip; // Profiles store the flag under this name.
        lastId++;
        var sceneId = lastId;
        objects.AddEntity(sceneId, entity);
        entity.Spawn(sceneId, objects.GetPerInstanceData(sceneId), spawnBuilt);
        ResetProduction(sceneId);
        return sceneId;
    }

    /// <summary>Removes an object. Returns false if there is none with this id.</summary>
    public bool TryDeleteEntity(SceneId id)
    {
        if (!objects.Remove(id))
            return false;
        UpdateLastId();
        return true;
    }

    /// <summary>Finds the highest id again. If the newest object was removed, the next object gets its id.</summary>
    public void UpdateLastId()
    {
        lastId = SceneId.None;
        foreach (var id in objects.Keys)
            if (id > lastId)
                lastId = id;
    }

    /// <summary>Creates the production of a new object, if it is a production building or a mill.</summary>
    static void ResetProduction(SceneId sceneId)
    {
        // Ids are reused, so the production of a removed building may still be stored under the new object's id.
        Recipes.Instance.buildings.Remove(sceneId);
        Manufacture.Instance.buildings.Remove(sceneId);
        // These do nothing for other kinds of objects.
        Recipes.Instance.buildings.CreateFor(sceneId);
        Manufacture.Instance.buildings.CreateFor(sceneId);
    }
}
