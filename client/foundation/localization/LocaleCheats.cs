namespace Corvane;

/// <summary>What developers switch on to check translations.</summary>
public static class LocaleCheats
{
    /// <summary>Marks texts that come up from now on and don't fit.</summary>
    public static bool HighlightTextOverlap { get; set; }
}
