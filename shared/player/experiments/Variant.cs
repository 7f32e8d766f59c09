namespace Corvane;

/// <summary>A reference to a configuration item that follows the player's experiments.</summary>
public struct Variant<T>(T? item) where T : GameItemBase
{
    /// <summary>The referenced item itself; read it through <see cref="ToVariant"/> where the player matters.</summary>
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

    /// <summary>The item as the current player's experiments make it.</summary>
    public readonly T? ToVariant() => item.ToVariant();

    public static implicit operator Variant<T>(T? item) => new(item);
}
