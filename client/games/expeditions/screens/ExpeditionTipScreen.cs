/*
 * Only supplies a heading and three icon-and-text pairs to the base constructor; the texts are
 * static because constructor arguments can't read instance fields.
 */
namespace Corvane.Gui.Games;

/// <summary>Explains how expeditions work.</summary>
public sealed class ExpeditionTipScreen() : TipScreen(Header, ("bramble", Clear), ("map", Tasks), ("lunchBox", Energy))
{
    static readonly Lkey Header = "On the way", Clear = "Click what is in your way, then once more to clear it. That takes energy.",
        Tasks = "The logbook holds your tasks and shows the way to each.", Energy = "Energy comes back by itself. One of Lisa's lunches is quicker.";
}
