namespace Corvane.Story;

/// <summary>A scene that plays in the world. None exist yet.</summary>
public static class Scenario
{
    /// <summary>Skips the one that plays, if it may be skipped.</summary>
    /// <returns>Whether there was one.</returns>
    public static bool TryHandleBack() => false;
}
