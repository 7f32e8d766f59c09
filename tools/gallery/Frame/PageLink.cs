/*
 * Draws one row of the page list and repaints it whenever its button changes state or IsChosen is
 * set. PageList creates the rows, forwards their clicks to its own Chosen callback, and sets
 * IsChosen by comparing page names.
 */
namespace Corvane.Gallery;

/// <summary>An entry in the list of pages.</summary>
sealed class PageLink : UIComponent
{
    readonly Button _button = new();
    readonly ShapeImage _back = new();
    readonly Label _title;

    public PageLink(string page, string group, string title)
    {
        (Page, Group) = (page, group);
        _title = Lettering.Plain(title, 19);
        _title.Align = new(0, .5f);
        _title.Rect.Anchor = Anchor.Fill;
        _title.Rect.Margins = new(14, 0, 8, 0);
        _title.MinFontSize = 14;
        _button.StateChanged = _ => Paint();
        Rect.PreferredHeight = 33;
        With = [_button, _back];
        Children = [_title];
        Paint();
    }

    public string Page { get; }
    public string Group { get; }
    public Action? Clicked { get => _button.Clicked; set => _button.Clicked = value; }

    public bool IsChosen
    {
        get;
        set
        {
            field = value;
            Paint();
        }
    }

    void Paint()
    {
        // Being chosen wins over hovering, so the open page's row keeps its colour under the
        // pointer.
        _back.Shape = new PlateShape(IsChosen ? Tone.Leaf.Face : _button.State == ControlState.Hovered ? Palette.Biscuit : Palette.Butter, 14);
        _title.Color = IsChosen ? Palette.White : Palette.Cocoa;
    }
}
