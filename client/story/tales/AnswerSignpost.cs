namespace Corvane.Gui.Story;

/// <summary>The signpost with the answers in the <see cref="TaleChoiceScreen"/>. A yes costs something, but adds letters to the tale's inscription.</summary>
sealed class AnswerSignpost : UIComponent
{
    const float BoardWidth = 480, BoardHeight = 122, PostWidth = 42;

    readonly Label _yesText = BoardText(), _cancelText = BoardText();

    /// <summary>The price of answering yes, if it consists of several items.</summary>
    readonly SimpleList _cost = new() { prefab = () => new TaleCostView(), With = [new Row { Gap = 10, Align = new(.5f) }] };

    /// <summary>The number of additional letters for answering yes.</summary>
    readonly Panel _bonus = new();

    public AnswerSignpost()
    {
        var yes = Arm(gap: 14, Board(_yesText, pointsLeft: true), YesButton.Sized(330, 100), _cost.Sized(400, 58), _bonus.Sized(400, 32));
        var no = Arm(gap: 10, Board(_cancelText, pointsLeft: false), CancelButton.Sized(260, 92));
        // The button is below the text of its board, away from the tip.
        CancelButton.Rect.Shift = new(-32, 0);
        // Both boards end in front of the post, which sticks out at the top and at the bottom.
        Rect.Size = new(2 * BoardWidth - PostWidth, 384);
        Children =
        [
            new BlockShape(Palette.Sign, 14, 8).Drawn().Sized(PostWidth, 476).In(Anchor.Top, new(0, -18, 0, 0)),
            yes.In(Anchor.TopLeft, new(0, 20, 0, 0)),
            no.In(Anchor.TopRight, new(0, 150, 0, 0)),
            Answers.In(Anchor.Fill)
        ];
    }

    /// <summary>An empty panel in front of both answers. Tutorials highlight it instead of the signpost, whose post sticks out at both ends.</summary>
    public Panel Answers { get; } = new();

    public BlockButton YesButton { get; } = new(Tone.Leaf, radius: 26) { FontSize = 42 };

    public BlockButton CancelButton { get; } = new(Tone.Milk, radius: 26) { FontSize = 38 };

    /// <param name="data">An action that ends with a question.</param>
    public void SetData(DefaultTaleActionData data)
    {
        _yesText.Localized(data.yesAnswer);
        _cancelText.Localized(data.cancelAnswer);
        YesButton.Localized(data.yesButton);
        CancelButton.Localized(data.cancelButton);
        var letters = data.ChoiceReward;
        var bonus = new Amount(letters.GetIcon(), "", 36).Localized(GlobalKeys.PlusValue[letters.amount]);
        _bonus.Refill(new Pill(58, bonus) { Color = Tone.Honey.Light });
        // A single price fits on the button. Several are listed below it.
        var cost = data.choiceData!.cost;
        bool isSingle = cost.Length == 1;
        YesButton.Icon = isSingle ? cost[0].GetIcon() : null;
        YesButton.Price = isSingle ? $"{cost[0].amount}" : "";
        _cost.Object.Active = cost.Length > 1;
        _cost.SetData(cost);
    }

    static Column Arm(float gap, params UIComponent[] parts) => new() { Gap = gap, Align = new(.5f, 1), Children = [.. parts] };

    static Label BoardText() => Lettering.Outlined("", 46, ink: Palette.Sign.Ink, face: Color.Hex(0xFFF3D6), outline: .17f).Centred(spacing: 1.05f);

    /// <summary>Creates a board of the signpost, with a tip at one end. The text is a little away from the tip.</summary>
    static Panel Board(Label text, bool pointsLeft)
    {
        var board = new ArrowBoardShape(BoardHeight).Drawn();
        // The shape points to the right. A negative scale mirrors it.
        board.Object.Scale = new(pointsLeft ? -1 : 1, 1, 1);
        text.Sized(BoardWidth - 110, 100).On(Anchor.Center, x: pointsLeft ? 16 : -16, y: 4);
        return new Panel { Children = [board.In(Anchor.Fill), text] }.Sized(BoardWidth, BoardHeight);
    }
}
