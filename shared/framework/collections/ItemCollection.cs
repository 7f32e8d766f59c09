using System.Diagnostics.CodeAnalysis;

namespace Corvane;

/// <summary>
/// A collection by configuration item. An item and its variants are one key. A stored key whose item was dropped from
/// the configuration makes the whole collection unreadable.
/// </summary>
public class ItemCollection<TType, TValue>() : Collection<TType, TValue>(GameItemComparer.Default) where TType : GameItem
{
    /// <summary>No item reads as nothing, and storing under it does nothing.</summary>
    public override TValue? this[TType? key, bool readOnly = true]
    {
        get => key is null ? default : base[key, readOnly];
        set
        {
            if (key is not null)
                base[key, readOnly] = value;
        }
    }

    public TValue? this[ItemId id, bool readOnly = true]
    {
        get => base[Find(id), readOnly];
        set => base[Find(id), readOnly] = value;
    }

    public bool TryGetValue(ItemId id, [MaybeNullWhen(false)] out TValue value)
    {
        value = default;
        return GameData.As<TType>(id) is { } key && TryGetValue(key, out value);
    }

    protected override string KeyToString(TType key) => key.itemIdAsString;

    protected override TType StringToKey(string name) => Find(name.ToItemId());

    static TType Find(ItemId id) => GameData.As<TType>(id, throwOnNotFound: true)!;
}
