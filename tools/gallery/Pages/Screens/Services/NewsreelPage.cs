/*
 * Builds two gallery screens around the newsreel: Ask shows the question with its reward, Show the
 * newspaper sheet itself. Each makes its page over a view of the land, veils it and then adds its
 * own content with AddQuestion or AddSheet. Show also stands cows in the world first, because the
 * sheet carries a photo taken there. AddSheet builds from back to front: board, notes, newspaper,
 * signs, then ring and close button.
 */
namespace Corvane.Gallery;

/// <summary>Ray's newsreel: five seconds of kind news from the player's own town, and then a reward.</summary>
public sealed class NewsreelPage : ScreenPage
{
    const float Width = 1240, Height = 850;

    [Template("Gallery/Screens: Services/Newsreel question")]
    public static async Task<NewsreelPage> Ask()
    {
        var page = await Over(LandPage.Look(-4.2f, -2, 9), new NewsreelPage());
        page.Veil(.59f);
        page.AddQuestion(await LoadFigure("ray"));
        return page;
    }

    /// <summary>While it runs. What it tells about is filmed from the air.</summary>
    [Template("Gallery/Screens: Services/Newsreel")]
    public static async Task<NewsreelPage> Show()
    {
        var page = await Over(LandPage.Look(-2.5f, 3.2f, 9, 0, 0, ("farmBarn", "barnSunrise")), new NewsreelPage());
        // Each cow is awaited before the next, and all three before AddSheet, so that they are in
        // place when Photo is called. The article speaks of three cows, so the count here and the
        // text there belong together.
        foreach (var (x, y, turn) in ((float, float, float)[])[(-.5f, 3.3f, -30), (-.1f, 4.3f, -60), (-3f, 5.2f, 10)])
            await page.Stand("cow", new Vector2(x, y), 1, turn);
        page.Veil();
        page.AddSheet();
        return page;
    }

    void AddQuestion(Sprite ray)
    {
        var paper = AddPopup("Ray's Newsreel", 430, 240, 1060, 640);
        paper.Add(new Figure(ray, 560).OnFoot(220, 590), Bubble.Speech("\"Mayor Sees News!\" It takes five seconds.", 430, 36).At(448, 66));
        var reward = Shape(WellShape.Butter with { Radius = 34 });
        // Reads from left to right as a trade: a video, an arrow, the money. The middles are 128
        // apart, at 110, 238 and 366.
        reward.Add(Icons.Image("video", 170).Around(110, 98), new Glyph("next", 56) { Color = Palette.Mocha }.Around(238, 98, 56, 56), Icons.Image("money", 170).Around(366, 94), Lettering.Outlined("40", 60).Around(396, 146));
        paper.Add(reward.At(450, 262, 540, 194));
        // The buttons fill the same width as the reward above, from 450 to 990: 240 for the first,
        // a gap of 22, and 278 for the second.
        paper.Add(new BlockButton(Tone.Milk, "Not now", 28) { FontSize = 38 }.At(450, 478, 240, 112), new BlockButton(Tone.Leaf, "Watch", 28) { Icon = "video", FontSize = 44 }.At(712, 478, 278, 112));
    }

    void AddSheet()
    {
        // The board with its little roof, and other sheets below this one.
        var board = Shape(new BlockShape(Palette.Sign, 30, 16, 7));
        board.Add(Shape(new WellShape(Color.Hex(0xD9A66C), Color.Hex(0x8A5A32), 18, 10)).At(26, 26, Width - 52, Height - 72));
        // These are centres on the board, whose left edge lies at 960 - 620 = 340 on the screen. A
        // note at 150 is thus centred at 490, right on the edge of the 940 wide newspaper, and
        // about half of it peeks out.
        foreach (var (x, y, turn, color) in ((float, float, float, int)[])[(150, 170, 6, 0xBFE0F5), (1090, 210, -7, 0xCFE6A8), (160, 640, -5, 0xF6C9D2), (1100, 660, 5, 0xFFE48F)])
        {
            var note = Shape(new PlateShape(Color.Hex(color), 6) { HasShadow = true });
            note.Add(Shape(new LinesShape(Palette.Cocoa.Fade(.25f), 24)).At(24, 30, 180, 200));
            note.Object.Angles = new(0, 0, turn);
            board.Add(note.Around(x, y, 230, 270));
        }
        Screen.Add(board.Around(960, 570, Width, Height));

        var sheet = Shape(new NewspaperShape());
        var headline = Lettering.Plain("Barn Tries On Sunrise", 66);
        // Leaves a longer headline room to shrink from 66 down to 40 before it outgrows its box of
        // 860.
        headline.MinFontSize = 40;
        sheet.Add(headline.Around(470, 62, 860, 90));
        sheet.Add(Shape(new PlateShape(Palette.Cocoa, 2)).At(40, 112, 860, 4));
        sheet.Add(Photo(-2.1f, 3.1f, 4.9f, 860, 440, 8).At(40, 134));
        sheet.Add(Lettering.Sentence("A new look for your barn. Two of three cows are for it.", 34).At(40, 596, 600, 100));
        // Turns the sheet with all that was added to it, so headline, photo and text stay straight
        // to one another.
        sheet.Object.Angles = new(0, 0, .8f);
        Screen.Add(sheet.Around(960, 560, 940, 726));
        foreach (float x in (float[])[540, 1380])
            Screen.Add(Badge.Sign("star", Tone.Berry, 18).Around(x, 214));

        // It fills in five seconds; then the coins fly out of it.
        var ring = new Panel { With = [new ShapeImage { Shape = new RingShape(Tone.Leaf, .6f, 92), TakesPointers = false }] };
        // 92 is the middle of the 184 wide ring. The amount sits lower, at 132, across the foot of
        // the coins.
        ring.Add(Icons.Image("money", 124).Around(92, 84), Lettering.Outlined("40", 46).Around(92, 132));
        Screen.Add(ring.Around(1316, 846, 184, 184), RoundButton.Close(() => { }).Around(960 + Width / 2 - 12, 166));
    }
}
