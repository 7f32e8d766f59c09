namespace Corvane;

/// <summary>The maximum amount of an item in one slot of a generated order. Applies to the items from one <see cref="source"/>.</summary>
/// <remarks>
/// The limit is for one building that produces the item, or for one plane. It is multiplied by the number that the player can own at present.
/// </remarks>
public class SourceLimit
{
    public ItemSource source;
    public float limit;
}
