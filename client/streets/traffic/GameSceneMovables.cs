using Corvane.Farm;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>Creates all people and vehicles of a scene, and finds paths for them.</summary>
public sealed class GameSceneMovables : WorldComponent<GameSceneMovables>
{
    readonly Dictionary<MovableEntityData, string> _movableSkins = [];
    readonly Dictionary<MovableEntityData, List<MovableEntityBehaviour>> _spawnedObjects = [];

    /// <summary>The scale of all people and vehicles that aren't in <see cref="specialScales"/>.</summary>
    public float entityScale { get; init; } = 1;

    public IReadOnlyDictionary<ItemId, float> specialScales { get; init; } = new Dictionary<ItemId, float>();

    /// <summary>Returns the object that finds paths for this kind of movement.</summary>
    /// <exception cref="InvalidOperationException">The scene has no streets.</exception>
    public static IPathProvider GetProvider(MovableMoveType moveType) => moveType switch
    {
        MovableMoveType.Vehicle or MovableMoveType.Pedestrian or MovableMoveType.Bicycle =>
            CityBuilder.GetBuilder() ?? throw new InvalidOperationException("The scene has no streets."),
        _ => throw new ArgumentOutOfRangeException(nameof(moveType), moveType, null),
    };

    /// <summary>Creates a person or a vehicle of the class that suits the record, and adds it to the scene. The log measures the time.</summary>
    public async Task<MovableEntityBehaviour> SpawnEntity(MovableEntityData data, LabeledLog? log = null)
    {
        using var time = log?.LogLabel(data.name);
        var entity = EntityExtensions.CreateEntity(data);
        Object.AddChild(entity);
        entity.SetScale(specialScales.GetValueOrDefault(data.itemId, entityScale));
        _spawnedObjects.AddToList(data, entity);
        entity.OnMovableDestroy += UnregisterEntity;
        try
        {
            using (time?.LogLabel("Spawn"))
                await entity.Spawn(Scene);
            if (_movableSkins.TryGetValue(data, out string? view))
                await entity.ReplaceView(view);
            return entity;
        }
        catch
        {
            entity.DestroyObject();
            throw;
        }
    }

    /// <returns>The entity, or null if it has another class.</returns>
    /// <inheritdoc cref="SpawnEntity(MovableEntityData, LabeledLog?)"/>
    public async Task<T?> SpawnEntity<T>(MovableEntityData data, LabeledLog? log = null) where T : MovableEntityBehaviour => await SpawnEntity(data, log) as T;

    /// <summary>Gives this model to all entities with this record, and to new ones when they are created.</summary>
    public Task RegisterEntityView(MovableEntityData data, AssetReferenceGameObject view)
    {
        _movableSkins[data] = view.guid;
        return Task.WhenAll(GetEntities(data).Select(entity => entity.ReplaceView(view.guid)).ToArray());
    }

    /// <summary>Gives new entities their usual model again. Existing ones keep the model from <see cref="RegisterEntityView"/>.</summary>
    public void UnregisterEntityView(MovableEntityData data) => _movableSkins.Remove(data);

    public MovableEntityBehaviour? GetEntity(MovableEntityData data) => GetEntities(data).FirstOrDefault();

    public IReadOnlyList<MovableEntityBehaviour> GetEntities(MovableEntityData data) => _spawnedObjects.GetValueOrDefault(data) ?? [];

    public Task<IReadOnlyList<Vector3>> GetPath(MovableMoveType moveType, EntityBehaviour from, EntityBehaviour to) =>
        GetProvider(moveType).GetPath(moveType, from, to);

    /// <inheritdoc cref="IPathProvider.GetPathPosition"/>
    public Vector3 GetPathPosition(MovableMoveType moveType, EntityBehaviour entity, out Vector3 pathDir) =>
        GetProvider(moveType).GetPathPosition(moveType, entity, out pathDir);

    void UnregisterEntity(MovableEntityBehaviour entity) => _spawnedObjects[entity.data].Remove(entity);
}
