namespace Corvane.Kit;

/// <summary>A tab on the left side of a window. The chosen tab is connected with the page beside it.</summary>
public sealed class SideTab : UIComponent, ITextControl
{
    const float Over = 30;

    readonly Button _button = new();
    readonly ShapeImage _back = new() { Rect = { Anchor = Anchor.Fill } };
    readonly ShapeImage _mark = new()
    {
        Shape = new PlateShape(Tone.Leaf.Face, 4),
        TakesPointers = false,
        Rect = { AnchorMin = default, AnchorMax = new(0, 1), Pivot = new(0, .5f), Margins = new(10, 20, 0, 26), Size = new(8, -46) }
    };
    readonly Image _icon;
    readonly Label _text;

    public SideTab(string icon, string text)
    {
        _icon = Icons.Image(icon, 66);
        _icon.Rect.Anchor = Anchor.Left with { Pivot = new(.5f) };
        _icon.Rect.Position = new(58, 3);
        _text = Lettering.Plain(text, 26);
        // The text wraps between words. If a single word is too long, its letters get smaller.
        _text.MinFontSize = 14;
        _text.Wraps = true;
        _text.LineSpacing = 1.15f;
        _text.Align = new(0, .5f);
        _text.Rect.Anchor = Anchor.Fill;
        _text.Rect.Margins = new(102, 0, 26, 6);
        Rect.Size = new(268, 114);
        With = [_button, new TouchArea()];
        Children = [_back, _mark, _icon, _text];
        Paint();
    }

    public Image Icon => _icon;
    public Label Label => _text;
    public string Text { get => _text.Text; set => _text.Text = value; }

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
        _back.Shape = IsChosen
            ? new BlockShape(Tone.Milk with { Face = Palette.Butter, Light = Palette.Butter }, 24, 6) { HasShadow = false }
            : new PlateShape(Palette.Paper, 22) { Line = (Palette.Biscuit, 4) };
        _back.Rect.Margins = IsChosen ? new(0, 0, -Over, 0) : new(1, 0, 12, 6);
        _mark.Object.Active = IsChosen;
        _icon.Rect.Size = new(IsChosen ? 78 : 66);
        _text.Color = IsChosen ? Palette.Cocoa : Palette.Mocha;
    }
}
