namespace Corvane;

/// <summary>The maximum amount of an item in one slot of a generated order. Applies to the items from one <see cref="source"/>.</summary>
/// <remarks>
/// The limit is multiplied by the number of planes (for items from islands) or production buildings (for others) that the player can
/// own at present.
/// </remarks>
public class SourceLimit
{
    public ItemSource source;
    public float limit;
}
