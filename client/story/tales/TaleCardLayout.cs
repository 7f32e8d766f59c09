namespace Corvane.Gui.Story;

/// <summary>The areas or centres of the parts of an action's card, in UI units from its top left corner. With fewer cards, each is larger.</summary>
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
        CostAndRewardScale = 1.35f,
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
        CostAndRewardScale = 1.6f,
        Reward = new(540, 400),
        Button = new(656, 334, 332, 132),
        ButtonFontSize = 52,
        Hint = new(968, 224),
    };

    public required float Height { get; init; }

    public required Vector2 Person { get; init; }

    public float PersonScale { get; init; } = 1;

    public required RectF Words { get; init; }

    public required float FontSize { get; init; }

    /// <summary>Whether the text is a single line above all other parts.</summary>
    public bool HasOneLine { get; init; }

    /// <summary>The area of the cost or the requirements, before <see cref="CostAndRewardScale"/> is applied.</summary>
    public required RectF Cost { get; init; }

    public float CostAndRewardScale { get; init; } = 1;

    public required Vector2 Reward { get; init; }

    public required RectF Button { get; init; }

    public required float ButtonFontSize { get; init; }

    /// <summary>The centre of the help button. Only the card of a <see cref="LastChanceTaleActionData"/> has one.</summary>
    public required Vector2 Hint { get; init; }

    public static TaleCardLayout For(int count) => count switch
    {
        <= 1 => Single,
        2 => OneOfTwo,
        _ => Usual,
    };
}
