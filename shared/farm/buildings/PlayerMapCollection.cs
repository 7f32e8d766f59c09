using System.Collections.Immutable;

namespace Corvane;

/// <summary>The farm's entities by their numbers.</summary>
public sealed class PlayerMapCollection : SceneIdCollection<PlayerEntity>
{
    // Screens and rules ask for each building in turn, so the answers are worked out for all of them at once.
    Dictionary<ItemId, ImmutableArray<KeyValuePair<SceneId, PlayerEntity>>> _byKind = [];
    Dictionary<SceneId, int> _orders = [];
    int _indexedVersion;

    public void AddEntity(SceneId key, PlayerEntity entity)
    {
        if (ContainsKey(key))
            throw new NotSupportedException("Entity with this sceneId already exists");
        this[key] = entity;
    }

    /// <summary>How many of a kind there are.</summary>
    public int CountOf(ItemId id) => GetAllEntityById(id).Length;

    /// <summary>How many of its kind were placed before this one: the second mill has other prices than the first.</summary>
    public int GetEntityOrder(SceneId key)
    {
        UpdateIndex();
        return _orders.GetValueOrDefault(key);
    }

    public EntityPerInstanceData? GetPerInstanceData(SceneId key) => this[key]?.data?.GetPerInstanceData(GetEntityOrder(key));

    /// <summary>All of a kind, as they are now.</summary>
    public ImmutableArray<KeyValuePair<SceneId, PlayerEntity>> GetAllEntityById(ItemId id)
    {
        UpdateIndex();
        return _byKind.GetValueOrDefault(id, []);
    }

    void UpdateIndex()
    {
        if (_indexedVersion == Version)
            return;
        _byKind = this.GroupBy(pair => pair.Value.id).ToDictionary(kind => kind.Key, kind => kind.ToImmutableArray());
        _orders = new(Count);
        foreach (var kind in _byKind.Values)
        {
            int order = 0;
            foreach (var (key, _) in kind.OrderBy(pair => pair.Key))
                _orders[key] = order++;
        }
        _indexedVersion = Version;
    }
}
