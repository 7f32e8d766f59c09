namespace Corvane.Games;

/// <summary>Journeys to other places. None exist yet.</summary>
public static class ExpeditionSystem
{
    /// <summary>After each login.</summary>
    public static void Init() { }
}
