/*
 * Passes a header and three pairs of icon name and text to the base class, in the order earn,
 * open, exchange, and adds no behaviour of its own.
 */
namespace Corvane.Gui.Trade;

/// <summary>Explains the chests and compasses of the bureau.</summary>
public sealed class ArchitectureBureauTipScreen() : TipScreen(Header, ("silverCompass", Earn), ("woodenCase", Open), ("goldCompass", Exchange))
{
    static readonly Lkey Header = "Plans and compasses";
    static readonly Lkey Earn = "William gives compasses for the orders at his desk.";
    static readonly Lkey Open = "Each case holds the plan of a decoration. It is built at once.";
    static readonly Lkey Exchange = "A plan you already have turns into compasses. The rarest bring golden ones.";
}
