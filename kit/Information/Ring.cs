namespace Corvane.Kit;

/// <summary>A disc with a ring that fills, around a picture of what it is about.</summary>
public sealed class Ring : UIComponent
{
    const float Edge = 5, Width = 12;

    /// <summary>The share of its picture that the disc takes.</summary>
    const float DiscShare = .73f;

    readonly Image _ring;

    /// <param name="tone">Of the ring.</param>
    /// <param name="radius">Of the disc.</param>
    public Ring(Tone tone, float radius)
    {
        float inside = radius - Edge, picture = 2 * inside / DiscShare, plate = 2 * (inside - Width);
        _ring = new() { Sprite = App.Assets.Get<Sprite>("glyph-disc"), Color = tone.Face, FillFrom = FillFrom.Clockwise, Style = ImageStyle.Filled, TakesPointers = false };
        Rect.Size = new(2 * radius);
        With = [new ShapeImage { Shape = new RingShape(tone, 0, radius), TakesPointers = false }];
        this.Add(
            _ring.Around(radius, radius, picture, picture),
            new ShapeImage { Shape = new PlateShape(Palette.White, plate / 2), TakesPointers = false }.Around(radius, radius, plate, plate));
    }

    /// <summary>From 0 to 1. Finer steps than can be seen change nothing.</summary>
    public float Value { set => _ring.Fill = MathF.Round(Math.Clamp(value, 0, 1) * 120) / 120; }
}
