using System.Diagnostics.CodeAnalysis;

namespace Corvane;

/// <summary>
/// A collection by configuration item. An item and its variants are one key. In a profile, a stored key whose item was
/// dropped from the configuration is left out.
/// </summary>
public class ItemCollection<TType, TValue> : ItemKeyCollection<TType, TValue> where TType : GameItem
{
    /// <summary>
    /// Declared again beside the one by id: an item also converts to its id, and C# is content with a match in this
    /// class before it looks at inherited members. The same goes for <see cref="TryGetValue(TType,out TValue)"/>.
    /// </summary>
    public new TValue? this[TType? key, bool readOnly = true]
    {
        get => base[key, readOnly];
        set => base[key, readOnly] = value;
    }

    public TValue? this[ItemId id, bool readOnly = true]
    {
        get => base[Find(id), readOnly];
        set => base[Find(id), readOnly] = value;
    }

    public new bool TryGetValue(TType key, [MaybeNullWhen(false)] out TValue value) => base.TryGetValue(key, out value);

    public bool TryGetValue(ItemId id, [MaybeNullWhen(false)] out TValue value)
    {
        value = default;
        return GameData.As<TType>(id) is { } key && TryGetValue(key, out value);
    }
}

/// <summary>What <see cref="ItemCollection{TType,TValue}"/> overrides.</summary>
public abstract class ItemKeyCollection<TType, TValue>() : Collection<TType, TValue>(GameItemComparer.Default) where TType : GameItem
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

    protected override string KeyToString(TType key) => key.itemIdAsString;

    protected override TType? StringToKey(string name) => DroppedContent.Find<TType>(name.ToItemId());

    protected static TType Find(ItemId id) => GameData.As<TType>(id, throwOnNotFound: true)!;
}
