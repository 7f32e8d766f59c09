using System.Diagnostics.CodeAnalysis;

namespace Corvane;

/// <summary>A collection whose keys are records. A record and its variants are the same key.</summary>
/// <remarks>When a profile is read, elements whose records no longer exist are left out.</remarks>
public class ItemCollection<TType, TValue> : ItemKeyCollection<TType, TValue> where TType : GameItem
{
    /// <summary>The element for a record. If the record is null, reading returns the default value, and setting does nothing.</summary>
    /// <remarks>
    /// This class declares the indexer again, because C# would otherwise convert the record to its id and choose the
    /// indexer for ids. The same applies to <see cref="TryGetValue(TType,out TValue)"/>.
    /// </remarks>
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

/// <summary>The base class of <see cref="ItemCollection{TType,TValue}"/>. Gives access by record; the derived class adds access by id.</summary>
public abstract class ItemKeyCollection<TType, TValue>() : Collection<TType, TValue>(GameItemComparer.Default) where TType : GameItem
{
    /// <summary>The element for a record. If the record is null, reading returns the default value, and setting does nothing.</summary>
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
