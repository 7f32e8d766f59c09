namespace Corvane.Modules;

// Speed-ups for which a tutorial sets the price, usually free ones. A speed-up ends a waiting time, such as that of a construction, recipe or journey.
public sealed partial class Tutorial
{
    /// <summary>How many speed-ups remain at each tutorial's special price. Kept after the tutorial, so that players who skipped it can use them.</summary>
    public SpeedupCollection speedups { get; internal set; } = new();

    /// <summary>The prices that tutorials set. Empty if the game data contains no tutorials.</summary>
    static TutorialSpeedup[] SpecialPrices => TutorialData.Instance?.customSpeedups ?? [];

    /// <summary>Returns whether a tutorial sets the price for ending a waiting time.</summary>
    /// <remarks>
    /// A running tutorial sets the price of all speed-ups. A tutorial that has ended sets it only for the <see cref="TutorialWaits"/> that it was about,
    /// until its speed-ups are used up.
    /// </remarks>
    /// <param name="end">
    /// The end of the waiting time. Callers know nothing else about it, so a second one that ends at the same time has the same price.
    /// </param>
    /// <param name="cost">The price in diamonds, or 0 if no tutorial sets one.</param>
    public bool TryGetSpeedupCost(Timestamp end, out int cost)
    {
        var running = Array.Find(SpecialPrices, speedup => InProgress(speedup.id));
        var found = running ?? FindRemaining(end);
        cost = found?.cashCost ?? 0;
        return found != null;
    }

    /// <summary>Uses up one of the remaining <see cref="speedups"/>, if there is one for the waiting time that the player ends now.</summary>
    internal static void UseSpeedup(Timestamp end)
    {
        // Finding it with Instance would mark the module as changed at every speed-up in the game.
        if (InstanceReadonly.FindRemaining(end) is { } remaining)
            Instance.speedups[remaining.id]--;
    }

    /// <summary>Returns the price of a tutorial that was about this waiting time and has speed-ups left, or null.</summary>
    TutorialSpeedup? FindRemaining(Timestamp end)
    {
        // Prices are read very often, and few players have any of these speed-ups left.
        if (!speedups.Values.Any(left => left > 0))
            return null;
        return Array.Find(SpecialPrices, speedup => speedups[speedup.id] > 0 && TutorialWaits.GetEnds(speedup.id).Contains(end));
    }

    public sealed class SpeedupCollection : EnumStringCollection<TutorialId, int>;
}
