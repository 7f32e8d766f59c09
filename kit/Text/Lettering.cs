namespace Corvane.Kit;

/// <summary>Creates labels in the styles of the game, and fits texts into their space.</summary>
/// <remarks>The usual font sizes are 66 for celebrations, 48 to 56 for window titles, 34 to 42 for headings and main buttons, 30 for numbers,
/// 26 to 36 for text, and 22 to 24 for badges and thin bars.</remarks>
public static class Lettering
{
    /// <summary>The usual width of an outline, relative to the font size.</summary>
    public const float UsualOutline = .2f;

    /// <summary>Creates a label for a title, number or name on a cream-coloured background.</summary>
    public static Label Plain(string text, float size, Color? color = null) =>
        new() { Text = text, Font = Fonts.Title, FontSize = size, Color = color ?? Palette.Cocoa };

    /// <summary>Creates a label for sentences on a cream-coloured background. The text wraps and begins at the top left.</summary>
    public static Label Sentence(string text, float size = 26, Color? color = null) =>
        new() { Text = text, Font = Fonts.Text, FontSize = size, Color = color ?? Palette.Cocoa, Wraps = true, Align = new(0, 1) };

    /// <summary>Creates a white label with an outline and a small shadow below, for coloured backgrounds and for text over the world.</summary>
    public static Label Outlined(string text, float size, Color? ink = null, Color? face = null, float outline = UsualOutline) =>
        new Label { Text = text, Font = Fonts.Title, FontSize = size, Color = face ?? Palette.White }.WithOutline(ink ?? Palette.Cocoa, outline);

    /// <summary>Gives a label an outline and a shadow in the given colour. With null, removes both.</summary>
    public static Label WithOutline(this Label label, Color? ink, float outline = UsualOutline)
    {
        // The given width includes the inner half of the line, which the letter covers. The label needs only the outer half.
        label.Outline = ink is { } edge ? (edge, label.FontSize * outline / 2) : null;
        label.Shadow = ink is { } drop ? (drop, new(0, -.07f * label.FontSize)) : null;
        return label;
    }

    /// <summary>Gives a label colours that are easy to read on a background of this tone: dark on pale ones, otherwise white with an outline.</summary>
    public static Label On(this Label label, Tone tone)
    {
        label.Color = tone.IsPale ? tone.Ink : Palette.White;
        return label.WithOutline(tone.IsPale ? null : tone.Ink);
    }

    /// <summary>Centres a text in its rectangle. Long texts get smaller letters and several lines.</summary>
    /// <param name="smallest">The smallest font size.</param>
    public static Label Centred(this Label label, float spacing = 1.1f, float smallest = 24)
    {
        label.Wraps = true;
        label.Align = new(.5f);
        label.LineSpacing = spacing;
        label.MinFontSize = smallest;
        return label;
    }

    /// <summary>Aligns a text to the left edge and to the middle of its rectangle. Long texts get several lines and smaller letters.</summary>
    /// <param name="smallest">The smallest font size.</param>
    public static Label LeftAligned(this Label label, float smallest, float spacing = 1.3f)
    {
        label.Wraps = true;
        label.Align = new(0, .5f);
        label.LineSpacing = spacing;
        label.MinFontSize = smallest;
        return label;
    }

    /// <summary>Aligns a text within its rectangle: 0 is the left or lower edge, 1 the right or upper one.</summary>
    public static Label Aligned(this Label label, float x, float y = .5f)
    {
        label.Align = new(x, y);
        return label;
    }

    /// <summary>Sets the maximum width of a wrapping label, in UI units. Only used if the layout lets the label choose its width.</summary>
    public static Label WrappedAt(this Label label, float width)
    {
        label.MaxWidth = width;
        return label;
    }

    /// <summary>Shrinks the letters of a long text until it fits into its rectangle, but not below this font size.</summary>
    public static Label Shrinking(this Label label, float smallest)
    {
        label.MinFontSize = smallest;
        return label;
    }

    /// <summary>Returns the font size at which a line of text fits into a width. It is never larger than the given size.</summary>
    public static float Fitting(string text, float size, float width) => size * MathF.Min(1, width / Plain(text, size).Measure().X);
}
