namespace Corvane;

/// <summary>Caps how much of an item of one source a generated request asks for: this many for each building that makes it.</summary>
public class SourceLimit
{
    public ItemSource source;
    public float limit;
}
