namespace Corvane;

/// <summary>Limits how much of an item generated orders can ask for, depending on the item's source.</summary>
/// <remarks>The limit is an amount per building that the player may own or, for items from islands, per plane.</remarks>
public class SourceLimit
{
    public ItemSource source;
    public float limit;
}
