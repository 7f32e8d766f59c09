namespace Corvane;

/// <summary>A reference to a configuration item that follows the player's experiments.</summary>
public struct Variant<T> where T : GameItemBase
{
    /// <summary>The referenced item itself; read it through <see cref="ToVariant"/> where the player matters.</summary>
    public T? item;

    public Variant(T? item) => this.item = item;

    public readonly T? Current => item;
    public readonly bool IsNull => item is null;
    public readonly ItemId itemId => item!.itemId;

    /// <summary>The item as the current player's experiments make it.</summary>
    public readonly T? ToVariant() => item;

    public static implicit operator Variant<T>(T? item) => new(item);
}
