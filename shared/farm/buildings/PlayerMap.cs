namespace Corvane.Modules;

/// <summary>Everything that stands on the farm.</summary>
[ModuleVersion(3)]
public sealed partial class PlayerMap : Module<PlayerMap>, IModuleValidate
{
    public PlayerMapCollection objects { get; internal set; } = new();

    /// <summary>How many of the scene's later additions have been placed on this farm.</summary>
    public int lastHardSpawn { get; internal set; }

    /// <summary>The largest number in use.</summary>
    [field: NonSerialized]
    public SceneId lastId { get; private set; }

    /// <summary>0, or one more than the version whose farm was laid out again: its reward waits.</summary>
    public int migrationRewardV { get; internal set; }

    public bool NeedValidate => lastHardSpawn < Scene.hardSpawn.Length;

    static HomeSceneData Scene => GlobalConfigs.Instance!.homeScene!;

    /// <summary>The building whose construction ends first; none when nothing is being built.</summary>
    public static SceneId FindCheapestSpeedUp()
    {
        var (first, firstTime) = (SceneId.None, Timestamp.Maximum);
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

    /// <summary>Places what was added to the scene since this farm was last loaded.</summary>
    public void Validate(bool reconnecting)
    {
        lastHardSpawn = Math.Max(lastHardSpawn, 0);
        while (lastHardSpawn < Scene.hardSpawn.Length)
            Spawn(Scene.hardSpawn[lastHardSpawn++], spawnBuilt: false);
    }

    public SceneId Spawn(SceneObjectData placed, bool spawnBuilt) =>
        Spawn(placed.entityData!, placed.x, placed.y, placed.flip, spawnBuilt);

    public SceneId Spawn(PlayerEntityData config, float x, float y, bool flip, bool spawnBuilt)
    {
        var entity = (PlayerEntity)SharedUtils.New(config.objectType);
        (entity.id, entity.x, entity.y, entity.d) = (config.itemId, x, y, flip);
        var sceneId = ++lastId;
        objects.AddEntity(sceneId, entity);
        entity.Spawn(sceneId, objects.GetPerInstanceData(sceneId), spawnBuilt);

        // Another building may have had the number, of a kind that is gone by now. What it made isn't made here.
        Recipes.Instance.buildings.Remove(sceneId);
        Manufacture.Instance.buildings.Remove(sceneId);
        // Asking for the production of a building makes it.
        if (config is ProductionBuildingData { recipes: not null })
            _ = Recipes.Instance.buildings[sceneId];
        else if (config is ManufactureData)
            _ = Manufacture.Instance.GetManufacture(sceneId);
        return sceneId;
    }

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

    /// <summary>One of the kind stands there, and not just as a building site.</summary>
    public bool HaveEntity(ItemId id) =>
        objects.GetAllEntityById(id).Any(pair => pair.Value is not PlayerBuilding { IsBuilt: false });

    public bool HaveBuildingEntity(ItemId id)
    {
        foreach (var (_, entity) in objects.GetAllEntityById(id))
        {
            if (entity is not PlayerBuilding building)
                return false;
            if (building.IsBuilt)
                return true;
        }
        return false;
    }

    /// <summary>The place after the newest entity, for callers that lay entities out in rows.</summary>
    public (float x, float y) GetNextEntityCoord()
    {
        var newest = objects[lastId]!;
        var (x, y) = (newest.x, newest.y);
        NextBotCoord(ref x, ref y, newest.data!);
        return (x, y);
    }

    public void NextBotCoord(ref float x, ref float y, PlayerEntityData config)
    {
        var first = Scene.expansions[0].rect;
        x += config.sizeX;
        if (x < first.xMax - 1)
            return;
        x = first.x;
        y += 3;
        // There is nothing beyond the land. Whoever lays things out in rows doesn't mind that they lie on others.
        if (y >= Scene.fullSize.yMax)
            y = first.y;
    }
}
