/*
 * A bubble with the tool's name, its experience and a hint. Show only fills in the texts;
 * ProductionScreen decides when it is visible and where it stands.
 */
using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>Explains the chosen tool. Its tail points at the tool's tile.</summary>
public sealed class ProductionItemTooltip : UIComponent
{
    readonly Label _name = Lettering.Plain("", 32), _experience = Lettering.Plain("", 28), _hint = Lettering.Sentence("", 26, Palette.Mocha);
    readonly Panel _worth;

    public ProductionItemTooltip()
    {
        _hint.Wraps = false;
        _worth = new Panel { With = [new Row { Gap = 4, Align = new(.5f) }], Children = [Icons.Inline("exp", 52), _experience] };
        var head = new Panel { With = [new Row { Gap = 36, Align = new(0, .5f) }], Children = [_name, _worth] };
        // Without a size of its own, the component is just a point. The bubble's pivot is at its
        // bottom centre, so it grows upwards from there whatever the length of its texts.
        Rect.Size = default;
        // Buildings behind it are still swept over.
        With = [new CanvasGroup { TakesPointers = false }];
        Children = [new Bubble(head, _hint) { TailLength = 26, Rect = { Anchor = Anchor.Center with { Pivot = new(.5f, 0) } } }];
    }

    public void Show(IFarmProductionTool tool)
    {
        _name.Localized(tool.Name);
        _hint.Localized(tool.Hint);
        _experience.Text = $"+{tool.Experience}";
        // Hides icon and number together, so a tool worth nothing, such as the collecting one,
        // doesn't show "+0".
        _worth.Object.Active = tool.Experience > 0;
    }
}
