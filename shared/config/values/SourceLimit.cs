namespace Corvane;

/// <summary>Limits how much of an item generated orders can ask for, depending on the item's source.</summary>
/// <remarks>The limit is multiplied by the number of buildings that the player can own or, for items from islands, of planes.</remarks>
public class SourceLimit
{
    public ItemSource source;
    public float limit;
}
