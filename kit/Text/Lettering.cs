namespace Corvane.Kit;

/// <summary>Text as the game writes it. Sizes: 66 celebration, 48 to 56 window title, 34 to 42 heading and main button, 30 number, 26 to 36 text, 24 the smallest (22 in badges and thin bars).</summary>
public static class Lettering
{
    /// <summary>Share of the font size.</summary>
    public const float UsualOutline = .2f;

    /// <summary>Titles, numbers and names on cream.</summary>
    public static Label Plain(string text, float size, Color? color = null) =>
        new() { Text = text, Font = Fonts.Title, FontSize = size, Color = color ?? Palette.Cocoa };

    /// <summary>Sentences on cream: wrapped, from the top left.</summary>
    public static Label Sentence(string text, float size = 26, Color? color = null) =>
        new() { Text = text, Font = Fonts.Text, FontSize = size, Color = color ?? Palette.Cocoa, Wraps = true, Align = new(0, 1) };

    /// <summary>White with a round outline and a drop below: for anything on colour or on the world.</summary>
    public static Label Outlined(string text, float size, Color? ink = null, Color? face = null, float outline = UsualOutline) =>
        new Label { Text = text, Font = Fonts.Title, FontSize = size, Color = face ?? Palette.White }.WithOutline(ink ?? Palette.Cocoa, outline);

    /// <summary>Null takes it away.</summary>
    public static Label WithOutline(this Label label, Color? ink, float outline = UsualOutline)
    {
        // The line lies half below the letter.
        label.Outline = ink is { } edge ? (edge, label.FontSize * outline / 2) : null;
        label.Shadow = ink is { } drop ? (drop, new(0, -.07f * label.FontSize)) : null;
        return label;
    }

    /// <summary>As text on a block of that tone: dark on pale ones, else outlined.</summary>
    public static Label On(this Label label, Tone tone)
    {
        label.Color = tone.IsPale ? tone.Ink : Palette.White;
        return label.WithOutline(tone.IsPale ? null : tone.Ink);
    }

    /// <summary>Makes it no wider than its widest line, so that a bubble around it fits closely. Call it when the text has changed.</summary>
    /// <param name="label">A text that breaks into lines.</param>
    /// <param name="maxWidth">Where it breaks.</param>
    public static void FitWidth(this Label label, float maxWidth) =>
        // With a hair to spare, or rounding would break a line.
        label.Rect.PreferredWidth = MathF.Ceiling(label.Measure(maxWidth).X) + 1;
}
