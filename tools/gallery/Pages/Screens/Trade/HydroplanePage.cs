/*
 * Builds the seaplane screen from fixed sample values. The constructor lays out the flat part: the
 * route is added before the pier, then come the labels of four islands and the signs before three
 * planes. Create adds the sea with its camera, and after that stands the models at screen
 * positions that match those labels. Route ties the two halves together, since the dotted trail,
 * the progress bar and the flying plane all read it.
 */
namespace Corvane.Gallery;

/// <summary>The pier with its planes, and the islands to which they fly.</summary>
public sealed class HydroplanePage : ScreenPage
{
    const float Deck = 876;

    /// <summary>
    /// Runs from the pier at the lower right to the first island at the upper left, in its own 220
    /// by 420 box. The .24 is the part already flown, read back as Route.Done.
    /// </summary>
    static readonly TrailShape Route = new([new(220, 420), new(0, 0)], .24f);
    /// <summary>
    /// Upper left corner of the route's box on the screen. It turns route points into screen
    /// points: the start (220, 420) lies at (656, 860), just above the deck at 876 and nearly over
    /// the flight's sign at 660.
    /// </summary>
    static readonly Vector2 RouteAt = new(436, 440);

    HydroplanePage()
    {
        Screen.Add(new Shade());
        // The size has to equal the span of the route's points, or the drawn trail and the plane
        // placed from Route would part.
        Screen.Add(Shape(Route).At(RouteAt.X, RouteAt.Y, 220, 420));
        Screen.Add(new ShapeImage { Shape = new PierShape(76), Rect = { Anchor = Anchor.FillBottom, Size = new(0, 1080 - Deck) } });
        AddTitle("Hydroplane Pier");
        AddIsland(256, 480, "Saltwind Isle", "1h 30m", "salt", "plank");
        AddIsland(790, 430, "Cocoa Cove", "2h 30m", "cocoa", "metal");
        AddOffer(1245, 430);
        AddLocked(1684, 480);
        AddFlight(660);
        AddSign(1140, Badge.Check(24), Lettering.Plain("Ready to fly", 32));
        AddSign(1620, Icons.Inline("lock", 76), Lettering.Plain("Level 26", 32, Palette.Mocha));
        Screen.Add(Face("ivy", 0xF6D08A, 84).At(40, 812));
        Screen.Add(Bubble.Speech("Where to, captain?", 190).At(232, 826));
    }

    [Template("Gallery/Screens: Trade/Hydroplane")]
    public static async Task<HydroplanePage> Create()
    {
        var page = new HydroplanePage();
        page.AddSea();
        // Models and labels are matched by hand: x is the label's middle and y is its top less
        // 104, as in 480 - 104 = 376.
        await page.Stand("saltIsland", 256, 376, 1.6f);
        await page.Stand("cocoaIsland", 790, 326, 1.6f);
        await page.Stand("vanillaIsland", 1245, 326, 1.6f);
        await page.Stand("starfishIsland", 1684, 376, 1.6f);
        // The point on the route at the flown part, moved from the route's box to the screen, so
        // the plane follows when Route changes.
        var flying = RouteAt + Route.At(Route.Done).Place;
        // The model stands 74 lower than the route's point, while the last argument raises it by
        // .9.
        await page.Stand("hydroplane1", flying.X, flying.Y + 74, 1.2f, 120, .9f);
        await page.Stand("hydroplane2", 1140, 826, 1.5f, 20);
        await page.Stand("hydroplane3", 1640, 826, 1.2f, 20);
        return page;
    }

    void AddSea()
    {
        const float reach = 60;
        var builder = new LandBuilder();
        // One flat square, 120 to a side and just below height 0, with its corners given in order
        // round the edge.
        builder.Add(Color.Hex(0x4CBFDC), new(-reach, -.02f, -reach), new(-reach, -.02f, reach), new(reach, -.02f, reach), new(reach, -.02f, -reach));
        builder.SetDistances(30, 30, 30, 30);
        World.AddChild(LandPage.CreateCamera(0, 0, 13));
        World.AddChild(new MeshRenderer { Mesh = Own(builder.Build("Sea")), Material = Own(LandPage.CreateWater()), CastsShadow = false });
    }

    /// <summary>An island that can be chosen, with what comes from there.</summary>
    void AddIsland(float middle, float top, string name, string time, params string[] goods)
    {
        var items = new Panel { With = [new Row { Gap = 14, Align = new(.5f) }] };
        foreach (string good in goods)
            items.Add(Icons.Inline(good, 74));
        // Added after the loop so that the time stands to the right of the goods. The card is at
        // least 316 wide and grows with its content.
        items.Add(new TimeLabel(time, Palette.Cocoa, 28));
        Screen.Add(new Panel
        {
            With = [new ShapeImage { Shape = new BlockShape(Palette.Card with { Lip = Tone.Leaf.Lip }, 28, 8) { Ring = Tone.Leaf.Face } }, new Column { Gap = 8, Align = new(.5f), Padding = new(26, 0, 26, 6), FitsWidth = true }],
            Rect = { MinWidth = 316 },
            Children = [Lettering.Plain(name, 30), items],
        }.Around(middle, top + 58, 316, 118));
    }

    void AddOffer(float middle, float top)
    {
        var explore = new BlockButton(Tone.Leaf, "Explore") { Icon = "money", Price = "6,000", FontSize = 32 };
        Screen.Add(Lettering.Outlined("Vanilla Reef", 34).Around(middle, top + 14), explore.Around(middle, top + 78, 310, 80));
    }

    void AddLocked(float middle, float top)
    {
        // The lock's middle is 110 above the label, close to the island's own standing point 104
        // above it, so it lies over the model.
        Screen.Add(Icons.Image("lock", 96).Around(middle, top - 110), Lettering.Outlined("Starfish Sands", 34).Around(middle, top + 14));
        Screen.Add(new Panel
        {
            With = [new ShapeImage { Shape = new BlockShape(Tone.Off, 24, 6) }, new Row { Align = new(.5f), Padding = new(0, 0, 0, 6) }],
            Children = [Lettering.Plain("Level 29", 28, Tone.Off.Ink)],
        }.Around(middle, top + 70, 180, 56));
    }

    void AddFlight(float middle)
    {
        // The text is not worked out from Value. It fits because .76 of the 1h 30m to Saltwind
        // Isle is 68.4 minutes, or 1:08:24; a new share in Route needs a new text.
        var time = new Bar(Tone.Sky) { Value = Route.Done, Text = "1:08:24" };
        time.Rect.Size = new(160, 42);
        var speedUp = new BlockButton(Tone.Plum, radius: 20) { Glyph = "speedUp", Icon = "cash", Price = "5", FontSize = 30 };
        speedUp.Rect.Size = new(160, 72);
        AddSign(middle, time, speedUp);
    }

    /// <summary>On the pier, before a plane.</summary>
    void AddSign(float middle, params ReadOnlySpan<UIComponent> content)
    {
        // The last padding repeats the 8 of the block's lower edge, which centres the row on the
        // face and not on the whole block.
        var sign = new Panel { With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 28, 8) }, new Row { Gap = 14, Align = new(.5f), Padding = new(0, 0, 0, 8) }] };
        sign.Add(content);
        Screen.Add(sign.Around(middle, 996, 370, 112));
    }
}
