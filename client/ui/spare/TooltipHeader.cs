/*
 * Stacks a header above an optional smaller line, both filled by SetData.
 */
namespace Corvane.Gui;

public sealed class TooltipHeader : TooltipWidget
{
    readonly LText _header = new(Lettering.Plain("", 34)), _sub = new(Lettering.Plain("", 26, Palette.Mocha));

    public TooltipHeader()
    {
        With = [new Column { Gap = 4, Align = new(.5f) }];
        Children = [_header, _sub];
    }

    public void SetData(LString header, LString? sub = null)
    {
        _header.text = header;
        _sub.text = sub;
        // Set on each call, so a reused header shows its second line again after a null.
        _sub.Object.Active = sub != null;
    }
}
