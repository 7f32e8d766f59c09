/*
 * Hands TipScreen a header and three pairs of icon name and text.
 */
namespace Corvane.Gui.Games;

/// <summary>Explains the rules of The Great Sort.</summary>
public sealed class BlastEventTipScreen() : TipScreen(Header, ("truck", Truck), ("doubler", Streak), ("trophy", Points))
{
    /// <summary>
    /// The real factor comes from the event's data, so "twice" must match its highest value.
    /// </summary>
    static readonly Lkey Header = "How to sort", Truck = "Fill the truck before your moves run out.",
        Streak = "Win round after round, and each counts for more: up to twice as much.",
        Points = "Points bring rewards, and the ranking brings one more.";
}
