namespace Corvane.Gui.Story;

/// <summary>Where the parts of a task's card lie, from its upper left corner. The fewer cards there are, the larger they can be.</summary>
public sealed record TaleCardLayout
{
    public static readonly TaleCardLayout Usual = new()
    {
        Height = 160,
        Person = new(82, 84),
        Words = new(164, 10, 620, 58),
        FontSize = 32,
        Cost = new(164, 76, 470, 58),
        Reward = new(712, 104),
        Button = new(804, 30, 216, 92),
        ButtonFontSize = 38,
        Hint = new(776, 44),
    };

    public static readonly TaleCardLayout OneOfTwo = new()
    {
        Height = 330,
        Person = new(142, 161),
        PersonScale = 1.65f,
        Words = new(270, 36, 500, 124),
        FontSize = 44,
        Cost = new(270, 186, 352, 58),
        Scale = 1.35f,
        Reward = new(893, 98),
        Button = new(770, 158, 246, 120),
        ButtonFontSize = 44,
        Hint = new(776, 98),
    };

    public static readonly TaleCardLayout Single = new()
    {
        Height = 520,
        Person = new(236, 334),
        PersonScale = 2.2f,
        Words = new(56, 36, 932, 84),
        HasOneLine = true,
        FontSize = 54,
        Cost = new(446, 178, 352, 58),
        Scale = 1.6f,
        Reward = new(540, 400),
        Button = new(656, 334, 332, 132),
        ButtonFontSize = 52,
        Hint = new(968, 224),
    };

    public required float Height { get; init; }

    /// <summary>The middle of who asks.</summary>
    public required Vector2 Person { get; init; }

    public float PersonScale { get; init; } = 1;

    public required RectF Words { get; init; }

    public required float FontSize { get; init; }

    /// <summary>The words stand in one line over all else.</summary>
    public bool HasOneLine { get; init; }

    /// <summary>What the task takes, or needs first; before it is scaled.</summary>
    public required RectF Cost { get; init; }

    /// <summary>Of cost and reward.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>The middle of what it brings.</summary>
    public required Vector2 Reward { get; init; }

    public required RectF Button { get; init; }

    public required float ButtonFontSize { get; init; }

    /// <summary>The middle of the question mark that some tasks have.</summary>
    public required Vector2 Hint { get; init; }

    /// <param name="count">Of the cards.</param>
    public static TaleCardLayout For(int count) => count switch
    {
        <= 1 => Single,
        2 => OneOfTwo,
        _ => Usual,
    };
}
