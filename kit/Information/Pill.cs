namespace Corvane.Kit;

/// <summary>A small rounded plate around a number, a time or a word. It grows with its content.</summary>
public sealed class Pill : UIComponent
{
    readonly ShapeImage _plate = new() { TakesPointers = false };
    readonly float _height;

    public Pill(float height, params ReadOnlySpan<UIComponent> content)
    {
        _height = height;
        With = [_plate, new Row { Gap = height * .14f, Align = new(.5f), Padding = new(height * .38f, 0), FitsWidth = true }];
        Rect.MinWidth = height * 1.4f;
        Rect.Size = new(height * 1.4f, height);
        foreach (var part in content)
            Object.AddChild(part);
        Color = Palette.White;
    }

    public Color Color { set => _plate.Shape = new PlateShape(value, _height / 2) { HasShadow = true }; }
}
