namespace Corvane.Kit;

/// <summary>A bar with a knob, such as for the volume.</summary>
public sealed class LevelSlider : UIComponent
{
    const float Height = 36, Knob = 52;

    public LevelSlider(float width = 320)
    {
        var bar = new ShapeImage { Shape = new BarFillShape(Tone.Honey, Height - 8), TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };
        var knob = new ShapeImage
        {
            Shape = new BlockShape(Tone.Milk with { Face = Palette.White }, Knob / 2, 5),
            TakesPointers = false,
            Rect = { Anchor = Anchor.Left with { Pivot = new(.5f) }, Size = new(Knob, Knob + 4) },
        };
        // The ends of the way lie inside, so that the knob never leaves the bar.
        var way = new Panel { Rect = { Anchor = Anchor.Fill, Margins = new(Height / 2, 4, Height / 2, 4) }, Children = [bar, knob] };
        Slider = new Slider { Bar = bar.Rect, Handle = knob.Rect };
        Rect.Size = new(width, Height);
        With = [Slider, new ShapeImage { Shape = new WellShape(Palette.Biscuit, Palette.Crust, Height / 2, 3) }];
        Children = [way];
    }

    public Slider Slider { get; }
}
