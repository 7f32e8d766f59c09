namespace Corvane;

/// <summary>Limits the amounts in generated orders: the maximum of each item from a source, per building that produces it.</summary>
public class SourceLimit
{
    public ItemSource source;
    public float limit;
}
