/*
 * Builds two labels in a column once, and refills them from a stack on each call of Show before
 * the tooltip appears at its target.
 */
namespace Corvane.Gui;

/// <summary>A tooltip with the name and the description of an item or currency.</summary>
public sealed class ItemStackTooltip : TooltipBase
{
    const float TextWidth = 380;

    readonly Label _name, _description;

    public ItemStackTooltip() : this(Lettering.Plain("", 32), Lettering.Sentence("", 26, Palette.Mocha)) { }

    /// <summary>
    /// Receives the labels as parameters so that the panel and the fields share the same two
    /// objects.
    /// </summary>
    ItemStackTooltip(Label name, Label description)
        : base(new Panel { With = [new Column { Gap = 8, FitsWidth = true, FitsHeight = true }], Children = [name, description] })
    {
        _name = name;
        _description = description;
        description.MaxWidth = TextWidth;
        position = TooltipPosition.LeftOrRight;
    }

    public void Show(UIRect target, ItemStack stack)
    {
        var description = stack.GetExplanation();
        _name.Localized(stack.GetName());
        // A stack without an explanation shows only its name.
        _description.Object.Active = description != null;
        _description.Localized(description);
        Show(target, changeEvent: null);
    }
}
