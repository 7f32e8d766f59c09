namespace Corvane;

/// <summary>A reference to a record that can have variants for experiments.</summary>
public struct Variant<T>(T? item) where T : GameItemBase
{
    /// <summary>The record without the changes of experiments. Use <see cref="ToVariant"/> to get the player's variant.</summary>
    public T? item = item;

    public readonly T? Current => item;
    public readonly bool IsNull => item is null;
    public readonly ItemId itemId => item!.itemId;

    [SheetColumn(GameItem.Columns.ItemID, isProtected: true)]
    public ItemId? ItemColumn
    {
        readonly get => item?.itemId;
        set => item = GameData.As<T>(value!.Value, throwOnNotFound: true);
    }

    [SheetColumn(GameItem.Columns.Name, isProtected: true)]
    public readonly string? NameColumn => (item as GameItem)?.NameColumn;

    /// <summary>Returns the record with the changes of the current player's experiments.</summary>
    public readonly T? ToVariant() => item.ToVariant();

    public static implicit operator Variant<T>(T? item) => new(item);
}
