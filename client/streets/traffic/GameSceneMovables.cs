using Corvane.Farm;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>Makes everything that walks and drives in a scene, and knows the ways that it may take.</summary>
public sealed class GameSceneMovables : WorldComponent<GameSceneMovables>
{
    readonly Dictionary<MovableEntityData, string> _movableSkins = [];
    readonly Dictionary<MovableEntityData, List<MovableEntityBehaviour>> _spawnedObjects = [];

    /// <summary>Of all that have none of their own below.</summary>
    public float entityScale { get; init; } = 1;

    public IReadOnlyDictionary<ItemId, float> specialScales { get; init; } = new Dictionary<ItemId, float>();

    /// <summary>The other kinds have none.</summary>
    /// <exception cref="ArgumentOutOfRangeException">There is no such way to get about.</exception>
    public static IPathProvider GetProvider(MovableMoveType moveType) => moveType switch
    {
        MovableMoveType.Vehicle or MovableMoveType.Pedestrian or MovableMoveType.Bicycle => CityBuilder.GetBuilder() ?? throw new InvalidOperationException("There are no streets here."),
        _ => throw new ArgumentOutOfRangeException(nameof(moveType), moveType, null),
    };

    /// <param name="data">What to make.</param>
    /// <param name="log">Times it.</param>
    public async Task<MovableEntityBehaviour> SpawnEntity(MovableEntityData data, LabeledLog? log = null)
    {
        using var time = log?.LogLabel(data.name);
        var entity = EntityExtensions.CreateEntity(data);
        Object.AddChild(entity);
        entity.SetScale(specialScales.GetValueOrDefault(data.itemId, entityScale));
        GetList(data).Add(entity);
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

    /// <returns>None when such a thing is made of something else.</returns>
    /// <inheritdoc cref="SpawnEntity(MovableEntityData, LabeledLog?)"/>
    public async Task<T?> SpawnEntity<T>(MovableEntityData data, LabeledLog? log = null) where T : MovableEntityBehaviour => await SpawnEntity(data, log) as T;

    /// <summary>Gives all of that kind another look, also those that come later.</summary>
    public Task RegisterEntityView(MovableEntityData data, AssetReferenceGameObject view)
    {
        _movableSkins[data] = view.guid;
        return Task.WhenAll(GetEntities(data).Select(entity => entity.ReplaceView(view.guid)).ToArray());
    }

    /// <summary>Those who have come keep the look that they have.</summary>
    public void UnregisterEntityView(MovableEntityData data) => _movableSkins.Remove(data);

    /// <summary>The one that came first.</summary>
    public MovableEntityBehaviour? GetEntity(MovableEntityData data) => GetEntities(data).FirstOrDefault();

    public IReadOnlyList<MovableEntityBehaviour> GetEntities(MovableEntityData data) => _spawnedObjects.GetValueOrDefault(data) ?? [];

    public Task<IReadOnlyList<Vector3>> GetPath(MovableMoveType moveType, EntityBehaviour from, EntityBehaviour to) => GetProvider(moveType).GetPath(moveType, from, to);

    /// <inheritdoc cref="IPathProvider.GetPathPosition"/>
    public Vector3 GetPathPosition(MovableMoveType moveType, EntityBehaviour entity, out Vector3 pathDir) => GetProvider(moveType).GetPathPosition(moveType, entity, out pathDir);

    void UnregisterEntity(MovableEntityBehaviour entity) => GetList(entity.data).Remove(entity);

    List<MovableEntityBehaviour> GetList(MovableEntityData data)
    {
        if (!_spawnedObjects.TryGetValue(data, out var entities))
            _spawnedObjects[data] = entities = [];
        return entities;
    }
}
