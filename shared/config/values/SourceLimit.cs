namespace Corvane;

/// <summary>The maximum amount of each item in a generated order. Applies to the items from one <see cref="source"/>.</summary>
/// <remarks>
/// The limit is multiplied by the number of planes for items from islands, and otherwise by the number of the item's production
/// buildings that the player can own.
/// </remarks>
public class SourceLimit
{
    public ItemSource source;
    public float limit;
}
