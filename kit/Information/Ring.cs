namespace Corvane.Kit;

/// <summary>A white disc with a ring that shows progress. The caller can put a picture into the middle.</summary>
public sealed class Ring : UIComponent
{
    const float Edge = 5, Width = 12;

    /// <summary>The size of the disc in its picture file, relative to the whole picture. The rest is an empty margin.</summary>
    const float DiscShare = .73f;

    readonly Image _ring;

    /// <param name="tone">The colours of the ring.</param>
    /// <param name="radius">The outer radius of the component, in UI units.</param>
    public Ring(Tone tone, float radius)
    {
        float inside = radius - Edge, picture = 2 * inside / DiscShare, plate = 2 * (inside - Width);
        _ring = new()
        {
            Sprite = App.Assets.Get<Sprite>("glyph-disc"),
            Color = tone.Face,
            FillFrom = FillFrom.Clockwise,
            Style = ImageStyle.Filled,
            TakesPointers = false
        };
        Rect.Size = new(2 * radius);
        With = [new ShapeImage { Shape = new RingShape(tone, 0, radius), TakesPointers = false }];
        this.Add(
            _ring.Around(radius, radius, picture, picture),
            new ShapeImage { Shape = new PlateShape(Palette.White, plate / 2), TakesPointers = false }.Around(radius, radius, plate, plate));
    }

    /// <summary>The progress from 0 to 1. It is rounded to steps that are just visible, so that smaller changes cost nothing.</summary>
    public float Value { set => _ring.Fill = MathF.Round(Math.Clamp(value, 0, 1) * 120) / 120; }
}
