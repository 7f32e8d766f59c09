namespace Corvane.Kit;

/// <summary>The widths of the parts that a <see cref="BlockButton"/> shows side by side, and the rules for fitting them into the button.</summary>
/// <remarks>
/// The widths are relative to the font size. They are 0 for parts that the button doesn't have.
/// If the line is too long, first the letters get smaller, then the glyph is hidden, then the text gets a second line.
/// If the text is a single word, its letters get even smaller instead.
/// </remarks>
readonly record struct ButtonLine(float Glyph, float Text, float Icon, float Price)
{
    /// <summary>The distance between two parts, relative to the font size.</summary>
    public const float Gap = .3f;

    /// <summary>Before the letters get smaller than this size or this share of their usual size, the button hides its glyph or wraps its text.</summary>
    const float SmallestSize = 24, SmallestShare = .75f;

    /// <summary>Chooses the font size, and what else is needed to fit the line into the button.</summary>
    /// <param name="room">The available width, in UI units.</param>
    /// <param name="usualSize">The font size for a line that isn't too long.</param>
    /// <param name="canWrap">Whether the text has several words, so that a second line is possible.</param>
    public (float FontSize, bool ShowsGlyph, bool Wraps) Fit(float room, float usualSize, bool canWrap)
    {
        float smallest = MathF.Max(MathF.Min(usualSize, SmallestSize), usualSize * SmallestShare);

        // Without a word, nothing but the glyph tells what the button does. A price without an icon is a word, such as "Free".
        bool hasWord = Text > 0 || (Price > 0 && Icon == 0);
        bool hidesGlyph = hasWord && GetWidth(smallest) > room;
        var shown = hidesGlyph ? this with { Glyph = 0 } : this;

        float fitting = usualSize * MathF.Min(1, room / shown.GetWidth(usualSize));
        float size = canWrap ? MathF.Max(fitting, smallest) : fitting;
        // The tolerance is for rounding errors, because a fitted line is exactly as wide as the room.
        bool wraps = shown.GetWidth(size) > room + 1;
        return (size, shown.Glyph > 0, wraps);
    }

    /// <summary>Returns the width of the line in UI units.</summary>
    float GetWidth(float fontSize)
    {
        float width = 0;
        foreach (float part in (ReadOnlySpan<float>)[Glyph, Text, Icon, Price])
            if (part > 0)
                width += part * fontSize + (width > 0 ? Gap * fontSize : 0);
        return width;
    }
}
