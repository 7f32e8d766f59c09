namespace Corvane.Modules;

/// <summary>The tufts of grass on the farm. They grow one after another, up to a maximum that depends on the player's level.</summary>
public sealed partial class Grass : Module<Grass>
{
    public GrassEntityCollection entities { get; internal set; } = new();

    /// <summary>The earliest time at which the next tuft can grow.</summary>
    public Timestamp spawnTime { get; internal set; }

    /// <summary>The time until the next tuft grows, random at each call. <see cref="GrassData.fisrtSpawnDelay"/> applies while there are no tufts.</summary>
    public Duration SpawnDelay
    {
        get
        {
            var config = GrassData.Instance!;
            var delay = entities.Count > 0 ? config.spawnDelay : config.fisrtSpawnDelay;
            return Duration.Seconds(RNG.Instance.Range(delay.min.value, delay.max.value + 1));
        }
    }

    public override void ServerCreate() => SetSpawnTime();

    public override void Deserialize(SerializeMode mode)
    {
        entities ??= new();
        DroppedContent.Remove(entities, tuft => tuft.id);
    }

    public override void NotifyChanges()
    {
        entities.ChangeElements();
        base.NotifyChanges();
    }

    /// <summary>Chooses a time for the next tuft of grass, unless a time in the future is already set.</summary>
    public void SetSpawnTime()
    {
        if (spawnTime.Passed)
            spawnTime = Timestamp.Now + SpawnDelay;
    }

    public SceneId AddEntity(ItemId id, float x, float y)
    {
        int number = 1;
        while (entities.ContainsKey((SceneId)number))
            number++;
        entities[(SceneId)number] = new() { id = id, x = x, y = y };
        return (SceneId)number;
    }

    public GrassEntity RemoveEntity(SceneId sceneId)
    {
        if (!entities.TryGetValue(sceneId, out var tuft))
            RequestBase.Fail($"No grass with sceneId {(int)sceneId}");
        entities.Remove(sceneId);
        return tuft;
    }

    /// <summary>Removes the tufts under an object or a road that the player has placed.</summary>
    public void RemoveGrass(IReadOnlyCollection<SceneId>? tufts)
    {
        if (tufts is not { Count: > 0 })
            return;
        foreach (var tuft in tufts)
            RemoveEntity(tuft);
        SetSpawnTime();
    }

    public sealed class SpawnResponse : Response
    {
        public SceneId sceneId;
    }

    /// <summary>Adds a tuft. The client chooses its kind and position.</summary>
    public sealed class Spawn : Request<SpawnResponse>
    {
        public GrassEntityData? data;
        public float x;
        public float y;

        protected override void Process(Grass module, SpawnResponse response)
        {
            if (data == null)
                Fail("The request contains no kind of grass");
            if (module.entities.Count >= GrassData.Instance!.maxCount.GetAtLevel(Inventory.InstanceReadonly.level))
                Fail("Max grass count");
            if (!module.spawnTime.Passed)
                Fail("Time not passed");
            response.sceneId = module.AddEntity(data.itemId, x, y);
            module.SetSpawnTime();
        }
    }

    public sealed class Harvest : Request<Inventory.RewardsResponse>
    {
        public SceneId sceneId;

        protected override void Process(Grass module, Inventory.RewardsResponse response)
        {
            var tuft = module.RemoveEntity(sceneId);
            Inventory.Instance.Award(tuft.data.reward, checkStorage: true, new TransactionInfo(TransactionSource.GrassHarvest, tuft.id));
            module.SetSpawnTime();
            CoreEventBehaviour.TrySimpleDispatch(CoreEventAnimalsDayData.EventType.Grass, ItemId.None, 1);
        }
    }
}
