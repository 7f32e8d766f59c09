namespace Corvane.Kit;

/// <summary>A round button with a single glyph.</summary>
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
        // Small buttons react to clicks beside them, so that they are as easy to hit as large ones.
        if (radius < Reach)
            Object.AddChild(new TouchArea { Rect = { Anchor = Anchor.Fill, Margins = radius - Reach } });
        Repaint();
    }

    /// <summary>Creates the close button for the top right corner of a window.</summary>
    /// <remarks>It ignores double clicks. Otherwise, the second click could answer a question that the first one has opened.</remarks>
    public static RoundButton Close(Action clicked) => new(Tone.Berry, Cross) { Clicked = clicked, IgnoresDoubleClicks = true };

    /// <summary>Whether the button shows a cross, which closes or removes something.</summary>
    public bool IsCross => Glyph == Cross;

    public string Glyph { get => _glyph.Name; set => _glyph.Name = value; }

    protected override void Paint(Tone tone, bool enabled) => _glyph.On(tone);
}
