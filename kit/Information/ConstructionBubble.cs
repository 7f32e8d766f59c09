namespace Corvane.Kit;

/// <summary>A bubble above something that is being built, with a hammer and a bar for the remaining time.</summary>
public sealed class ConstructionBubble : Bubble
{
    readonly UIComponent _hammer;

    public ConstructionBubble() : this(Icons.Inline("hammer", 84), new(Tone.Honey, 40)) { }

    ConstructionBubble(UIComponent hammer, Bar bar) : base(new Row { Gap = 10, Align = new(.5f), Children = [hammer, bar.Sized(196, 40)] })
    {
        (_hammer, Bar) = (hammer, bar);
        Padding = new(18, 18, 24, 16);
        TailLength = 26;
    }

    public Bar Bar { get; }

    /// <summary>Makes the hammer strike three times.</summary>
    public void Strike()
    {
        const int Strokes = 3;
        _hammer.Animate(0, Strokes, .3f * Strokes, stroke => _hammer.Object.Angles = new(0, 0, 42 * MathF.Sin(stroke % 1 * MathF.PI)), Ease.Linear);
    }
}
