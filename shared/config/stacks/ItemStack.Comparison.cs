namespace Corvane;

// The three ways to compare stacks, from the strictest to the most tolerant:
// - Equals, which dictionaries use: the same content in the same amount.
// - The operators == and !=: the same content in any amount.
// - EqualsType: the same thing in any amount, even if some details differ.
public partial struct ItemStack
{
    /// <summary>Whether both stacks have the same content, in any amount.</summary>
    public static bool operator ==(ItemStack a, ItemStack b) =>
        a.stackType == b.stackType && a.itemId == b.itemId && a.index == b.index;

    public static bool operator !=(ItemStack a, ItemStack b) => !(a == b);

    /// <summary>Whether both stacks have the same content in the same amount. Dictionaries use this comparison.</summary>
    public readonly bool Equals(ItemStack other) => this == other && amount == other.amount;

    public override readonly bool Equals(object? other) => other is ItemStack stack && Equals(stack);

    public override readonly int GetHashCode()
    {
        unchecked
        {
            int hash = (int)stackType;
            hash = (hash * 397) ^ (int)itemId;
            hash = (hash * 397) ^ index;
            return (hash * 397) ^ amount;
        }
    }

    /// <summary>Whether both stacks contain the same thing, in any amount. Less strict than <c>==</c>.</summary>
    /// <remarks>Scores of the puzzle count as the same thing even if they are for different goals, and so do a decoration and its duplicate.</remarks>
    public readonly bool EqualsType(ItemStack other) => stackType == other.stackType && stackType switch
    {
        StackType.Currency => index == other.index,
        StackType.BlastMoves or StackType.EventScore or StackType.SurpriseDecorSlot => itemId == other.itemId,
        StackType.ExpeditionItem => itemId == other.itemId && index == other.index,
        _ => !IsAnyItem || itemId == other.itemId,
    };
}
