/*
 * Hands its base a title and three pairs of a name and a text, in this order: why to hurry, what
 * finishing earns, and what that buys.
 */
namespace Corvane.Gui.Trade;

/// <summary>Explains the orders of the bureau.</summary>
public sealed class BureauOrderTipScreen() : TipScreen(Header, ("time", Hurry), ("bureauCycleChest", Finish), ("silverCompass", Spend))
{
    static readonly Lkey Header = "Bureau orders";
    static readonly Lkey Hurry = "Your neighbours need goods for their projects, and their time is short.";
    static readonly Lkey Finish = "Complete all orders in time and you get William's chest.";
    static readonly Lkey Spend = "It holds compasses. They pay for plans in the bureau.";
}
