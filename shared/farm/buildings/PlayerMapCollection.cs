using System.Collections.Immutable;

namespace Corvane;

/// <summary>The objects that the player has placed on the farm and in the town, by their ids.</summary>
public sealed class PlayerMapCollection : SceneIdCollection<PlayerEntity>
{
    // Indexes of all objects by kind. Screens and rules ask for one kind after another, so a search each time would be slow.
    Dictionary<ItemId, ImmutableArray<KeyValuePair<SceneId, PlayerEntity>>> _byKind = [];
    Dictionary<SceneId, int> _orders = [];
    int _indexedVersion;

    public void AddEntity(SceneId key, PlayerEntity entity)
    {
        if (ContainsKey(key))
            throw new NotSupportedException("Entity with this sceneId already exists");
        this[key] = entity;
    }

    /// <summary>Returns the number of objects of one kind.</summary>
    public int CountOf(ItemId id) => GetAllEntityById(id).Length;

    /// <summary>Returns how many objects of the same kind have a lower id. The construction time and the prices of a pen's animals depend on it.</summary>
    public int GetEntityOrder(SceneId key)
    {
        UpdateIndex();
        return _orders.GetValueOrDefault(key);
    }

    public EntityPerInstanceData? GetPerInstanceData(SceneId key) => this[key]?.data?.GetPerInstanceData(GetEntityOrder(key));

    /// <summary>Returns all objects of one kind. Later changes don't affect the result.</summary>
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
