namespace Corvane.Gui.Services;

/// <summary>An open guest book. Its left page contains entries of the town's characters, and the right one asks the player for a review.</summary>
sealed class GuestBook : UIComponent, IWindow
{
    public const float Width = 1560, Height = 850, Fold = Width / 2;

    const float RowHeight = 132;

    static readonly Lkey Header = "Guest Book";
    static readonly Lkey Eric = "Good bench. Came back for it.";
    static readonly Lkey Lily = "Forty flowerpots. There's room for one more.";
    static readonly Lkey William = "Forty-one steps to the bakery.";
    static readonly Lkey Lisa = "Nobody leaves hungry, dear.";

    readonly WindowMotion _motion = new();

    /// <summary>An empty sheet that covers the right page while it is being turned.</summary>
    readonly ShapeImage _leaf = new() { Shape = new PlateShape(Palette.White, 8) { HasShadow = true }, TakesPointers = false };
    readonly Figure _cat = new Figure(App.Assets.Get<Sprite>("zazoza"), 250).OnFoot(Width - 210, 44);

    public GuestBook()
    {
        CloseButton = RoundButton.Close(() => Closing?.Invoke());
        Rect.Size = new(Width, Height);
        With = [_motion, new ShapeImage { Shape = new OpenBookShape(Tone.Sky) }];
        (string Person, int Back, Lkey? Words)[] lines =
        [
            ("eric", 0x9CCBEA, Eric),
            ("lily", 0xBFDD9A, Lily),
            ("william", 0xC9A3E4, William),
            ("lisa", 0x9FD3C9, Lisa),
            ("zazoza", 0xF6C15E, null)
        ];
        for (int i = 0; i < lines.Length; i++)
        {
            // The middle of the line.
            float y = 122 + i * RowHeight;
            this.Add(
                new Portrait(App.Assets.Get<Sprite>(lines[i].Person), Color.Hex(lines[i].Back), 46).Around(126, y),
                new PlateShape(Palette.Biscuit, 2).Drawn().At(80, y + 60, Fold - 140, 3));
            if (lines[i].Words is { } words)
                AddWords(words, y);
            else
                AddPawPrints(y);
        }
        this.Add(
            // Its left edge is the fold, towards which the page narrows when it is turned.
            Page.At(Fold, 0, Fold, Height),
            _cat,
            new TitleBoard("", 56, 460).Localized(Header).On(Anchor.Top, y: 7),
            CloseButton.On(Anchor.TopRight, 8, 10));
        Page.Add(_leaf.In(Anchor.Fill, new(0, 22, 28, 38)));
        _leaf.Object.Active = false;
    }

    /// <summary>The right page of the book. The screen that creates the book fills this page.</summary>
    public Panel Page { get; } = new();

    public RoundButton CloseButton { get; }

    public required Action? Closing { get; init; }

    public async Task LoadCat() => _cat.Person = await App.Assets.LoadAsync<Sprite>("zazozaFigure");

    public Tween Open() => _motion.Open();

    public Tween Close() => _motion.Close();

    /// <summary>Turns the right page over.</summary>
    /// <param name="show">Called when the next page becomes visible. It must replace the content of the <see cref="Page"/>.</param>
    public void Turn(Action show)
    {
        _leaf.Object.Active = true;
        Page.Animate(1, 0, .22f, width => Page.Object.Scale = new(width, 1, 1), Ease.InQuad).InRealTime().OnEnd(_ =>
        {
            _leaf.Object.Active = false;
            Page.Object.Scale = Vector3.One;
            show();
        });
    }

    void AddWords(Lkey words, float y)
    {
        var line = Lettering.Sentence("", 34).Localized(words);
        line.Align = new(0, .5f);
        line.LineSpacing = 1.15f;
        line.MinFontSize = 24;
        this.Add(line.At(204, y - 46, Fold - 260, 100));
    }

    /// <summary>Adds the entry of the cat.</summary>
    void AddPawPrints(float y)
    {
        AddPaw(244, y + 10, 10);
        AddPaw(336, y - 12, 1);
        AddPaw(428, y + 10, -8);
    }

    void AddPaw(float x, float y, float turn)
    {
        var paw = new Panel { Object = { Angles = new(0, 0, turn) } };
        // The ball of the paw, and four toes in an arc above it.
        foreach (var (left, top, size) in ((float, float, float)[])[(24, 34, 30), (6, 20, 14), (18, 8, 15), (34, 8, 15), (46, 20, 14)])
            paw.Add(new PlateShape(Palette.Cocoa.Fade(.75f), size / 2).Drawn().Around(left + 2, top, size, size * .9f));
        this.Add(paw.Around(x, y, 54, 50));
    }
}
