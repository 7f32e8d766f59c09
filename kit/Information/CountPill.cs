namespace Corvane.Kit;

/// <summary>A number on a rounded plate below the picture of an item.</summary>
/// <remarks>The plate can show whether the player has enough of the item: it is green if so, and has a red rim if not.</remarks>
public sealed class CountPill : UIComponent
{
    static readonly string Missing = Tone.Berry.Lip.ToHex();

    readonly ShapeImage _plate = new() { TakesPointers = false };
    readonly Label _text;
    readonly float _radius;

    public CountPill(float height, float minWidth)
    {
        _radius = height / 2;
        _text = Lettering.Plain("", height * .61f);
        With = [_plate, new Row { Padding = new(height * .37f, 0), Align = new(.5f), FitsWidth = true }];
        Rect.Size = new(minWidth, height);
        Rect.MinWidth = minWidth;
        Children = [_text];
        Show("");
    }

    /// <summary>Shows a text on a white plate without a rim.</summary>
    public void Show(string text) => Paint(new(Palette.White, _radius), Palette.Cocoa, null, text);

    public void Show(int have, int need) => Show(have >= need, have >= need ? $"{have}/{need}" : $"{Red(have)}/{need}");

    public void Show(bool isEnough, string text)
    {
        if (isEnough)
            Paint(new(Tone.Leaf.Lip, _radius), Palette.White, Tone.Leaf.Ink, text);
        else
            Paint(new(Palette.White, _radius) { Line = (Tone.Berry.Face, 3) }, Palette.Cocoa, null, text);
    }

    /// <summary>Returns a red number as rich text.</summary>
    public static string Red(int number) => $"<color=#{Missing}>{number}</color>";

    void Paint(PlateShape plate, Color color, Color? outline, string text)
    {
        _plate.Shape = plate with { HasShadow = true };
        _text.Color = color;
        _text.WithOutline(outline, .14f);
        _text.Text = text;
    }
}
