namespace Corvane.Gui.Services;

// The contents of the book's right page: first the question for a review, and then a page that leads to the support.
public sealed partial class RateUsScreen
{
    /// <summary>The distance between the contents of a page and its left and right edges, in UI units.</summary>
    const float PageMargin = 66;

    // The texts of the first page. The last one is that of a button on both pages.
    static readonly Lkey Desc = "One line is still free. It's yours, whenever you like.";
    static readonly Lkey GoToStore = "Write something";
    static readonly Lkey Bad = "Something's bothering me";
    static readonly Lkey Later = "Another time";

    // The texts of the second page.
    static readonly Lkey BadDesc = "What's bothering you? Sit down and tell us.";
    static readonly Lkey Reader = "A real person reads it.";
    static readonly Lkey TellUs = "Tell us";

    readonly AvatarFace _playerFace = new(46);

    public BlockButton goToStoreButton { get; } = new BlockButton(Tone.Leaf, radius: 28) { FontSize = 46 }.Localized(GoToStore);
    public BlockButton badButton { get; } = new BlockButton(Tone.Milk, radius: 26) { FontSize = 36 }.Localized(Bad);
    public BlockButton helpshiftButton { get; } =
        new BlockButton(Tone.Leaf, radius: 28) { Glyph = "chat", FontSize = 46, IgnoresDoubleClicks = true }.Localized(TellUs);
    public BlockButton laterButton { get; } = new BlockButton(Tone.Milk, radius: 26) { FontSize = 36 }.Localized(Later);

    Column CreateFirstPage() => CreatePage(
        Lettering.Sentence("", 42).Localized(Desc).Centred(1.3f).Sized(height: 156),
        CreateFreeLine().Sized(height: 132),
        new Column { Gap = 24, Stretches = true, Children = [goToStoreButton.Sized(height: 116), badButton.Sized(height: 92)] });

    Column CreateSecondPage() => CreatePage(
        Lettering.Sentence("", 42).Localized(BadDesc).Centred(1.3f).Sized(height: 130),
        new Panel { Children = [Icons.Image("letter", 250).On(Anchor.Center), Icons.Image("teapot", 170).On(Anchor.Center, 190, -40)] }.Sized(height: 184),
        Lettering.Sentence("", 36, Palette.Mocha).Localized(Reader).Centred().Sized(height: 60),
        helpshiftButton.Sized(height: 116));

    static Column CreatePage(params SceneObject[] content) =>
        new() { Gap = 36, Stretches = true, Padding = new(PageMargin, 92, PageMargin, 0), Children = [.. content] };

    /// <summary>Creates the line of the guest book that is reserved for the player. Its stars are pale, because the player hasn't rated the game yet.</summary>
    Row CreateFreeLine()
    {
        var stars = new Row { Gap = -2, With = [new CanvasGroup { Alpha = .4f }] };
        for (int i = 0; i < 5; i++)
            stars.Add(Icons.Image("exp", 92));
        return new()
        {
            Gap = 24,
            Align = new(0, .5f),
            Padding = new(26, 0),
            With = [new PlateShape(Palette.Butter.Fade(.6f), 30) { Line = (Palette.Crust, 5), IsDashed = true }.Drawn()],
            Children = [_playerFace, stars]
        };
    }

    /// <summary>Shows or hides the button that leads to the second page. <see cref="laterButton"/>, which is on both pages, closes the gap.</summary>
    void OfferSecondPage(bool isAvailable)
    {
        badButton.Object.Active = isAvailable;
        var (bottom, height) = isAvailable ? (58, 84) : (158, 92);
        laterButton.Sized(height: height).In(Anchor.FillBottom, new(PageMargin, 0, PageMargin, bottom));
    }
}
