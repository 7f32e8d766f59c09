namespace Corvane;

/// <summary>The maximum amount of an item in a generated order, per building that produces it. Applies to all items of one source.</summary>
public class SourceLimit
{
    public ItemSource source;
    public float limit;
}
