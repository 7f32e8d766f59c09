namespace Corvane.Gui.Services;

/// <summary>An open guest book. Its left page contains entries of the town's characters, and the right one asks the player for a review.</summary>
sealed class GuestBook : UIComponent, IWindow
{
    public const float Width = 1560, Height = 850, Fold = Width / 2;

    static readonly Lkey Header = "Guest Book";
    static readonly Lkey Eric = "Good bench. Came back for it.";
    static readonly Lkey Lily = "Forty flowerpots. There's room for one more.";
    static readonly Lkey William = "Forty-one steps to the bakery.";
    static readonly Lkey Lisa = "Nobody leaves hungry, dear.";

    /// <summary>The paper behind the content of the right page. Only visible while the page is being turned.</summary>
    readonly ShapeImage _leaf = new() { Shape = new PlateShape(Palette.White, 8) { HasShadow = true }, TakesPointers = false };
    readonly Figure _cat = new Figure(App.Assets.Get<Sprite>("zazoza"), 250).OnFoot(Width - 210, 44);

    public GuestBook()
    {
        CloseButton = RoundButton.Close(() => Closing?.Invoke());
        Page.Add(_leaf.In(Anchor.Fill, new(0, 22, 28, 38)));
        _leaf.Object.Active = false;
        Rect.Size = new(Width, Height);
        With = [new WindowMotion(), new ShapeImage { Shape = new OpenBookShape(Tone.Sky) }];
        Children =
        [
            CreateEntries().Sized(Fold - 140).In(Anchor.TopLeft, new(80, 56, 0, 0)),
            // The left edge of the page is the fold, towards which the page narrows when it is turned.
            Page.At(Fold, 0, Fold, Height),
            _cat,
            new TitleBoard("", 56, 460).Localized(Header).On(Anchor.Top, y: 7),
            CloseButton.On(Anchor.TopRight, 8, 10)
        ];
    }

    /// <summary>The right page of the book. The screen that creates the book fills this page.</summary>
    public Panel Page { get; } = new();

    public RoundButton CloseButton { get; }

    public required Action? Closing { get; init; }

    /// <summary>Loads the large picture of the cat, which sits on the book. Until then, the cat's small icon is visible.</summary>
    public async Task LoadCat() => _cat.Person = await App.Assets.LoadAsync<Sprite>("zazozaFigure");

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

    static Column CreateEntries() => new()
    {
        Stretches = true,
        Children =
        [
            CreateEntry("eric", 0x9CCBEA, CreateWords(Eric)),
            CreateEntry("lily", 0xBFDD9A, CreateWords(Lily)),
            CreateEntry("william", 0xC9A3E4, CreateWords(William)),
            CreateEntry("lisa", 0x9FD3C9, CreateWords(Lisa)),
            // The entry of the cat
            CreateEntry("zazoza", 0xF6C15E, CreatePawPrints())
        ]
    };

    /// <summary>Creates a line of the book: the portrait of a character, and beside it what the character has written.</summary>
    static Panel CreateEntry(string person, int background, UIComponent writing) => new Panel
    {
        Children =
        [
            new Portrait(App.Assets.Get<Sprite>(person), Color.Hex(background), 46).In(Anchor.Left),
            writing.In(Anchor.Fill, new(124, 20, 0, 12)),
            new PlateShape(Palette.Biscuit, 2).Drawn().Sized(height: 3).In(Anchor.FillBottom, new(0, 0, 0, 3))
        ]
    }.Sized(height: 132);

    static Label CreateWords(Lkey words) => Lettering.Sentence("", 34).Localized(words).LeftAligned(smallest: 24, spacing: 1.15f);

    static Panel CreatePawPrints() => new() { Children = [CreatePaw(10).Around(40, 56), CreatePaw(1).Around(132, 34), CreatePaw(-8).Around(224, 56)] };

    static Panel CreatePaw(float turn)
    {
        var paw = new Panel { Object = { Angles = new(0, 0, turn) }, Rect = { Size = new(54, 50) } };
        // The ball of the paw, and four toes in an arc above it.
        foreach (var (x, y, size) in ((float, float, float)[])[(26, 34, 30), (8, 20, 14), (20, 8, 15), (36, 8, 15), (48, 20, 14)])
            paw.Add(new PlateShape(Palette.Cocoa.Fade(.75f), size / 2).Drawn().Around(x, y, size, size * .9f));
        return paw;
    }
}
