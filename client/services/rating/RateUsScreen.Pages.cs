namespace Corvane.Gui.Services;

// The contents of the book's right page: first the question for a review, and then the invitation to write to the support.
public sealed partial class RateUsScreen
{
    /// <summary>The distance between the contents of the page and its edges, in UI units.</summary>
    const float PageMargin = 66;

    static readonly Lkey Desc = "One line is still free. It's yours, whenever you like.";
    static readonly Lkey GoToStore = "Write something";
    static readonly Lkey Bad = "Something's bothering me";
    static readonly Lkey Later = "Another time";
    static readonly Lkey BadDesc = "What's bothering you? Sit down and tell us.";
    static readonly Lkey Reader = "A real person reads it.";
    static readonly Lkey TellUs = "Tell us";

    readonly AvatarFace _face = new(46);

    public BlockButton goToStoreButton { get; } = new BlockButton(Tone.Leaf, radius: 28) { FontSize = 46 }.Localized(GoToStore);
    public BlockButton badButton { get; } = new BlockButton(Tone.Milk, radius: 26) { FontSize = 36 }.Localized(Bad);
    public BlockButton laterButton { get; } = new BlockButton(Tone.Milk, radius: 26) { FontSize = 36 }.Localized(Later);
    public BlockButton helpshiftButton { get; } =
        new BlockButton(Tone.Leaf, radius: 28) { Glyph = "chat", FontSize = 46, IgnoresDoubleClicks = true }.Localized(TellUs);

    Column CreateInvitation() => CreatePage(
        Lettering.Sentence("", 42).Localized(Desc).Centred(1.3f).Sized(height: 156),
        CreateFreeLine().Sized(height: 132),
        new Column { Gap = 24, Stretches = true, Children = [goToStoreButton.Sized(height: 116), badButton.Sized(height: 92)] });

    Column CreateComplaint() => CreatePage(
        Lettering.Sentence("", 42).Localized(BadDesc).Centred(1.3f).Sized(height: 130),
        new Panel { Children = [Icons.Image("letter", 250).On(Anchor.Center), Icons.Image("teapot", 170).On(Anchor.Center, 190, -40)] }.Sized(height: 184),
        Lettering.Sentence("", 36, Palette.Mocha).Localized(Reader).Centred().Sized(height: 60),
        helpshiftButton.Sized(height: 116));

    static Column CreatePage(params ReadOnlySpan<UIComponent> content)
    {
        var page = new Column { Gap = 36, Stretches = true, Padding = new(PageMargin, 92, PageMargin, 0) };
        page.Add(content);
        return page;
    }

    /// <summary>Creates the line of the guest book that is reserved for the player, with five stars.</summary>
    Row CreateFreeLine()
    {
        var stars = new Row { Gap = -2 };
        for (int i = 0; i < 5; i++)
        {
            // The stars are pale, because the player hasn't rated the game yet.
            var star = Icons.Image("exp", 92);
            star.Color = Color.White.Fade(.4f);
            stars.Add(star);
        }
        return new()
        {
            Gap = 24,
            Align = new(0, .5f),
            Padding = new(26, 0),
            With = [new PlateShape(Palette.Butter.Fade(.6f), 30) { Line = (Palette.Crust, 5), IsDashed = true }.Drawn()],
            Children = [_face, stars]
        };
    }

    /// <summary>Places the button that postpones the answer at the end of the page. Both pages share it.</summary>
    void PlaceLaterButton()
    {
        // On the first page, it takes the place of the button for complaints if that one is hidden.
        bool replacesBadButton = !showSecondWindow && !badButton.Object.Active;
        var (top, height) = replacesBadButton ? (600, 92) : (708, 84);
        laterButton.Sized(height: height).In(Anchor.FillTop, new(PageMargin, top, PageMargin, 0));
    }
}
