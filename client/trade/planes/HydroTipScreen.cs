/*
 * Passes the base screen a header and three pairs of name and text, in the order of a flight.
 */
namespace Corvane.Gui.Trade;

/// <summary>Explains how planes work.</summary>
public sealed class HydroTipScreen() : TipScreen(Header, ("saltIsland", Choose), ("hydroplane1", Wait), ("harbourChest", Unload))
{
    /// <summary>
    /// These are static because arguments for the base constructor can't read instance fields.
    /// </summary>
    static readonly Lkey Header = "How to fly";
    static readonly Lkey Choose = "Choose an island and send a plane there.";
    static readonly Lkey Wait = "The dashes show how far it has got. Diamonds bring it home at once.";
    static readonly Lkey Unload = "Unload the cargo, and the plane can fly again.";
}
