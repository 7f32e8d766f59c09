namespace Corvane.Kit;

/// <summary>A round button with one sign.</summary>
public sealed class RoundButton : BlockControl
{
    const float Reach = 36;
    const string Cross = "close";

    readonly Glyph _glyph;

    public RoundButton(Tone tone, string glyph, float radius = 36) : base(tone, radius, lip: 7)
    {
        Rect.Size = new(2 * radius, 2 * radius + 7);
        _glyph = new Glyph(glyph, radius * 1.05f);
        Face.Object.AddChild(_glyph);
        // Small ones are as easy to hit as the others.
        if (radius < Reach)
            Object.AddChild(new TouchArea { Rect = { Anchor = Anchor.Fill, Margins = radius - Reach } });
        Repaint();
    }

    /// <summary>On the top right corner of a window. Some ask first whether the player means it: a double click is no answer to that.</summary>
    public static RoundButton Close(Action clicked) => new(Tone.Berry, Cross) { Clicked = clicked, IgnoresDoubleClicks = true };

    /// <summary>It takes away what it lies on.</summary>
    public bool IsCross => Glyph == Cross;

    public string Glyph { get => _glyph.Name; set => _glyph.Name = value; }

    protected override void Paint(Tone tone, bool enabled) => _glyph.On(tone);
}
