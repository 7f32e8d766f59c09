using Corvane.Kit;

namespace Corvane.Gui.Trade;

/// <summary>How planes work, in three steps.</summary>
public sealed class HydroTipScreen : UIScreen, IScreenSetup
{
    static readonly Lkey Header = "How to fly";
    static readonly Lkey Choose = "Choose an island and send a plane there.";
    static readonly Lkey Wait = "The route shows how far it is. Diamonds bring it home at once.";
    static readonly Lkey Unload = "Unload the cargo: then the plane can fly again.";

    public HydroTipScreen()
    {
        var steps = new Panel { With = [new Column { Gap = 26, Align = new(0, .5f) }], Rect = { Anchor = Anchor.Fill, Margins = new(50, 50, 40, 30) } };
        foreach (var (icon, words) in ((string, Lkey)[])[("saltIsland", Choose), ("hydroplane1", Wait), ("harbourChest", Unload)])
        {
            var text = Lettering.Sentence("", 32).Localized(words);
            text.Rect.PreferredWidth = 580;
            steps.Add(new Panel { With = [new Row { Gap = 30, Align = new(0, .5f) }], Children = [Icons.Inline(icon, 150), text] });
        }
        var popup = new Popup("", 900, 640) { Closing = Close };
        popup.Board.Localized(Header);
        popup.Content.Add(steps);
        Children = [popup];
    }

    public Task Setup() => Task.CompletedTask;
}
