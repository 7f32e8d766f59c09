namespace Corvane.Kit;

/// <summary>A large window that looks like a market stall. It has an awning, a title in the middle and a close button on the corner.</summary>
public sealed class StallWindow : WoodPanel, IWindow
{
    /// <summary>The colours of the awnings for the different kinds of windows.</summary>
    public static readonly Color Shop = Tone.Berry.Face,
        Orders = Color.Hex(0x3FA79B),
        Travel = Tone.Sky.Face,
        Events = Color.Hex(0xF0A637),
        Premium = Tone.Plum.Face;

    /// <summary>The height of the awning, and how far it extends beyond the window at the sides and at the top.</summary>
    const float AwningHeight = 96, AwningOver = 28, AwningUp = 44;

    readonly WindowMotion _motion = new();
    readonly ShapeImage _awning = new();

    public StallWindow(string title, Color awning)
    {
        Awning = awning;
        _awning.Sized(height: AwningHeight).In(Anchor.FillTop, new(-AwningOver, -AwningUp, -AwningOver, 0));
        Board = new TitleBoard(title, 56, 460);
        Rect.Size = new(1660, 916);
        // The content of the window begins below the awning, with some space for the scallops.
        const float scallops = 50;
        var margins = Content.Rect.Margins;
        Content.Rect.Margins = margins with { Top = AwningHeight - AwningUp + scallops };
        With = [_motion];
        Children = [_awning, Board.On(Anchor.Top, y: -4), RoundButton.Close(() => Closing?.Invoke()).On(Anchor.TopRight, -10, -12)];
    }

    public TitleBoard Board { get; }

    public Color Awning { set => _awning.Shape = new AwningShape(value); }

    public Action? Closing { get; set; }

    public Tween Open()
    {
        // The awning comes down shortly after the window has begun to open.
        this.Animate(-AwningUp, 0, .18f, down => _awning.Rect.Shift = new(0, -down), Ease.OutBack).InRealTime().After(.1f);
        return _motion.Open();
    }

    public Tween Close() => _motion.Close();
}
