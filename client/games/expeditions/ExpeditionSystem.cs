namespace Corvane.Games;

/// <summary>The journeys that the player is on.</summary>
public static class ExpeditionSystem
{
    /// <summary>After each login.</summary>
    public static void Init() { }

    public static ActiveExpedition? GetActiveExpedition(ExpeditionData? data) => null;

    public static IEnumerable<T> GetActiveNodes<T>() => [];
}
