namespace Corvane;

/// <summary>What developers switch on to check translations.</summary>
public static class TextOverlap
{
    /// <summary>Marks texts that come up from now on and don't fit.</summary>
    public static bool IsHighlighted { get; set; }
}
