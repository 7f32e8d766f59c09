namespace Corvane.Kit;

/// <summary>A tab on the left side of a window. The chosen tab is connected with the page on its right.</summary>
public sealed class SideTab : UIComponent, ITextControl
{
    /// <summary>How far the chosen tab extends beyond its right side, so that it touches the page.</summary>
    const float Overlap = 30;

    /// <summary>The height of the chosen tab's dark lower rim. The icon and the text are centred above it.</summary>
    const float Lip = 6;

    const float IconSize = 66, ChosenIconSize = 78;

    readonly Button _button = new();
    readonly ShapeImage _back = new();

    /// <summary>The green stripe at the left edge of the chosen tab.</summary>
    readonly ShapeImage _stripe = new() { Shape = new PlateShape(Tone.Leaf.Face, 4), TakesPointers = false };

    public SideTab(string icon, string text)
    {
        Icon = Icons.Image(icon, IconSize);
        Label = Lettering.Plain(text, 26);
        // The text wraps between words. If a single word is too long, its letters get smaller.
        Label.Wraps = true;
        Label.MinFontSize = 14;
        Label.LineSpacing = 1.15f;
        Label.Align = new(0, .5f);

        var leftSide = new Anchor(Vector2.Zero, Vector2.UnitY, new(0, .5f));
        With = [_button, new TouchArea()];
        Children =
        [
            _back.In(Anchor.Fill),
            _stripe.Sized(width: 8).In(leftSide, new(10, 20, 0, 20 + Lip)),
            Icon.On(Anchor.Left, 58, Lip / 2),
            Label.In(Anchor.Fill, new(102, 0, 26, Lip))
        ];
        this.Sized(268, 114);
        Paint();
    }

    public Image Icon { get; }
    public Label Label { get; }
    public string Text { get => Label.Text; set => Label.Text = value; }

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

    /// <summary>Shows whether the tab is chosen: as a raised piece of the page with a larger icon, or as a flat, slightly smaller plate.</summary>
    void Paint()
    {
        _back.Shape = IsChosen
            ? new BlockShape(Tone.Milk with { Face = Palette.Butter, Light = Palette.Butter }, 24, Lip) { HasShadow = false }
            : new PlateShape(Palette.Paper, 22) { Line = (Palette.Biscuit, 4) };
        _back.Rect.Margins = IsChosen ? new(0, 0, -Overlap, 0) : new(1, 0, 12, Lip);
        _stripe.Object.Active = IsChosen;
        Icon.Rect.Size = new(IsChosen ? ChosenIconSize : IconSize);
        Label.Color = IsChosen ? Palette.Cocoa : Palette.Mocha;
    }
}
