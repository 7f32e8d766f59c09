namespace Corvane;

/// <summary>The farm's entities by their numbers.</summary>
public sealed class PlayerMapCollection : SceneIdCollection<PlayerEntity>
{
    public void AddEntity(SceneId key, PlayerEntity entity)
    {
        if (ContainsKey(key))
            throw new NotSupportedException("Entity with this sceneId already exists");
        this[key] = entity;
    }

    /// <summary>How many of a kind there are.</summary>
    public int CountOf(ItemId id)
    {
        int count = 0;
        foreach (var entity in Values)
            if (entity.id == id)
                count++;
        return count;
    }

    /// <summary>How many of its kind were placed before this one: the second mill has other prices than the first.</summary>
    public int GetEntityOrder(SceneId key)
    {
        if (this[key] is not { } entity)
            return 0;
        int order = 0;
        foreach (var (otherKey, other) in this)
            if (other.id == entity.id && otherKey < key)
                order++;
        return order;
    }

    public EntityPerInstanceData? GetPerInstanceData(SceneId key) => this[key]?.data?.GetPerInstanceData(GetEntityOrder(key));

    public IEnumerable<KeyValuePair<SceneId, PlayerEntity>> GetAllEntityById(ItemId id)
    {
        foreach (var pair in this)
            if (pair.Value.id == id)
                yield return pair;
    }
}
