namespace Corvane.Gui.Trade;

// The captain, who tells the player what to do with the ships.
public sealed partial class CargoportScreen
{
    static readonly Lkey Unload = "Back, and not a crate missing. Sweep over them.";
    static readonly Lkey LoadThem = "Sweep over the crates. What you have goes aboard.";
    static readonly Lkey WaitForGoods = "Empty crates don't sail. Bring what the labels say.";
    static readonly Lkey AllAway = "All out. The river brings them back. It always does.";

    readonly Label _words = Lettering.Sentence("", 28);

    /// <summary>Shows the captain's hint for the current state of the ships. While a ship is about to leave, the previous hint remains.</summary>
    public void ShowWords()
    {
        if (!Ships.Any(ship => ship.IsLeaving))
            _words.Localized(GetWords());
    }

    Row CreateCaptain()
    {
        var captain = new Portrait(App.Assets.Get<Sprite>("eric"), Color.Hex(0x9CD3EE), 74);
        // With this width, no text has more than two lines. A third line would cover the flag of the first ship.
        return new() { Gap = 24, Align = new(0, 1), Children = [captain, Bubble.Speech(_words, width: 420)] };
    }

    static Lkey GetWords()
    {
        var ships = Module.ships ?? [];
        if (ships.Any(ship => ship is { IsFinish: true }))
            return Unload;
        // A ship without an order has nothing to load, so it counts as away.
        if (ships.All(ship => ship is null or { finishTime.IsActive: true }))
            return AllAway;
        return ships.Any(ship => ship is { NeedAction: true }) ? LoadThem : WaitForGoods;
    }
}
