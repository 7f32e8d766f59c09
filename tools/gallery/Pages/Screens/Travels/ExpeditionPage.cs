/*
 * Builds two views of one upriver landscape: Create shows a quest under way, and Signs shows the
 * other bubbles that can stand over it. Both make the page, add the land, stand the shared Things
 * and then the models of their own view, and put the bubbles on last. The constructor adds the
 * lights and the counters, with the quest if asked for. Models, lights and bubbles are matched
 * only by their screen positions, so moving a model means moving what belongs to it.
 */
namespace Corvane.Gallery;

/// <summary>A traveller on the way to a bridge that he must mend. The next lantern can be seen already, and the cat sits below it.</summary>
public sealed class ExpeditionPage : UpriverPage
{
    /// <summary>
    /// Scenery that both views share, as screen position, size and turn. Models that differ between
    /// the views, or that need a height or a movement, are added in Create and Signs.
    /// </summary>
    static readonly (string Model, float X, float Y, float Size, float Turn)[] Things =
    [
        ("camp", 330, 915, 1, -20), ("boat", 250, 752, 1, 62), ("oak2", 70, 1010, .9f, 0), ("pine1", 30, 880, 1, 0), ("pine3", 560, 1110, 1, 0), ("pine1", 450, 1090, .8f, 60),
        ("oak1", 1370, 950, .95f, 40), ("rock1", 1235, 770, 1.1f, 20), ("rock2", 690, 1000, .8f, 0), ("bramble", 1290, 600, 1.5f, 0), ("bramble", 1395, 660, 1.4f, 60), ("bramble", 1335, 690, 1.2f, 160),
        ("bush", 500, 1010, .8f, 0), ("tallGrass", 1120, 915, 1.1f, 0), ("meadowFlowers", 1190, 960, 1.1f, 0), ("tallGrass", 1060, 960, 1, 80), ("tallGrass", 480, 880, .9f, 50), ("flowers1", 610, 925, 1, 0),
        ("flowers2", 980, 1000, 1, 0), ("rock1", 520, 570, 1, 90), ("pine2", 420, 560, .95f, 0), ("pine1", 320, 600, 1.05f, 30), ("pine3", 245, 570, .9f, 0), ("tallGrass", 660, 560, 1.1f, 0),
        ("meadowFlowers", 600, 600, 1, 0), ("reeds1", 470, 782, .8f, 0), ("reeds2", 905, 652, .8f, 0), ("reeds1", 690, 622, .7f, 0), ("bush", 1000, 400, .9f, 0), ("rock2", 965, 455, 1, 0),
        ("flowers3", 1290, 860, 1, 0), ("pine2", 1490, 800, 1, 0), ("pine3", 1550, 890, 1.1f, 0), ("lanternPost", 590, 822, .95f, 0), ("lanternPost", 150, 900, .95f, 0),
        ("tallGrass", 1150, 815, .8f, 20), ("flowers3", 1090, 830, .9f, 0), ("flowers1", 790, 600, .8f, 0), ("tallGrass", 300, 640, .8f, 0), ("meadowFlowers", 760, 470, .9f, 0), ("tallGrass", 560, 500, .8f, 70), ("rock2", 1120, 740, .55f, 50), ("flowers2", 430, 960, .8f, 0),
        ("bramble", 830, 1085, 1.3f, 0), ("rock1", 1500, 690, 1.2f, 0),
    ];

    ExpeditionPage(bool hasQuest = true) : base(11)
    {
        // The lanterns that burn again, and one far away that nobody has lit.
        foreach (var (x, y, size) in ((float, float, float)[])[(590, 700, 280), (150, 778, 280), (1450, 290, 400)])
        {
            var light = Icons.Image("fx-glow", size);
            light.Color = Color.Hex(0xFFD873).Fade(.58f);
            Screen.Add(light.Around(x, y));
        }
        AddExpeditionHud(hasTime: hasQuest);
        // The view with all signs leaves the quest out: its offers begin at (60, 128) and would
        // cover the face at (30, 190).
        if (hasQuest)
            AddQuest();
    }

    /// <summary>
    /// An initialiser of a derived class runs before the base constructor, so this list and River
    /// are already set when the base class is being built.
    /// </summary>
    protected override IReadOnlyList<(float, float, float)> Explored { get; } =
        [(300, 900, 420), (700, 860, 380), (980, 760, 330), (1130, 560, 270), (1240, 850, 260), (860, 560, 230), (560, 640, 260), (1330, 700, 200), (800, 420, 190), (1270, 400, 170)];

    /// <summary>
    /// Begins left of the screen at -260, so no end of the water shows there. The broken bridge
    /// stands exactly on the fifth point, (1010, 590), and has to move with it.
    /// </summary>
    protected override IReadOnlyList<Vector3> River { get; } =
        [new(-260, 800, 1.35f), new(60, 745, 1.3f), new(400, 700, 1.25f), new(760, 690, 1.2f), new(1010, 590, 1.15f), new(1150, 440, 1.2f), new(1420, 320, 1.25f), new(1760, 250, 1.3f), new(2200, 60, 1.3f)];

    async Task AddDucks()
    {
        // They swim, so one doesn't see their legs.
        await Stand("duck", 540, 716, 1.15f, 30, -.13f);
        await Stand("duck", 690, 694, .8f, 50, -.1f);
    }

    [Template("Gallery/Screens: Travels/Expedition")]
    public static async Task<ExpeditionPage> Create()
    {
        var page = new ExpeditionPage();
        // The first point lies beside the walker and the second just below the broken bridge.
        // Signs passes the same pair.
        page.AddLand((new(730, 930), new(985, 690)));
        await page.AddThings(Things);
        await page.AddThings(("brokenBridge", 1010, 590, .95f, -22), ("beacon", 800, 345, 1, -20), ("zazoza", 718, 415, 1.25f, -20));
        // Stood by itself because AddThings takes no height, and this one is lowered by .9.
        await page.Stand("beaconLit", 1450, 385, .85f, 10, -.9f);
        await page.Stand("jeff", 690, 935, 1.2f, -95, movement: "walk");
        // Stand returns the model, which Choose needs; the entries given to AddThings don't hand
        // theirs back here. The log is what the walker would clear next, and the first bubble of
        // AddSigns stands over it.
        Choose(await page.Stand("log", 905, 838, 1.35f, 15));
        await page.AddDucks();
        await page.AddClouds();
        page.AddSigns();
        return page;
    }

    /// <summary>All signs at once that can stand over an expedition.</summary>
    [Template("Gallery/Screens: Travels/Expedition signs")]
    public static async Task<ExpeditionPage> Signs()
    {
        var page = new ExpeditionPage(hasQuest: false);
        page.AddLand((new(730, 930), new(985, 690)));
        await page.AddThings(Things);
        // Here jeff stands still and the log isn't chosen, so both can go through AddThings. The
        // builder by the bridge belongs to the bubble with the bar.
        await page.AddThings(("brokenBridge", 1010, 590, .95f, -22), ("builder", 1035, 640, 1.1f, 30), ("beacon", 800, 345, 1, -20), ("zazoza", 718, 415, 1.25f, -20), ("jeff", 560, 955, 1.2f, -95), ("log", 905, 838, 1.35f, 15));
        await page.Stand("beaconLit", 1450, 385, .85f, 10, -.9f);
        // Shares its x of 1150 with the bubble of finished lamps in AddAllSigns.
        await page.Stand("lanternWorkshop", 1150, 850, .82f);
        await page.AddDucks();
        await page.AddClouds();
        page.AddAllSigns();
        return page;
    }

    void AddAllSigns()
    {
        // The counter was tapped.
        var offers = new Panel { With = [new Column { Gap = 14, Align = new(.5f), FitsWidth = true, FitsHeight = true }] };
        offers.Add(new TimeLabel("+1 in 2:10", Palette.Mocha, 30), Offer("+26", new BlockButton(Tone.Plum, radius: 22) { Icon = "cash", Price = "4", FontSize = 34 }), Offer("+10", new BlockButton(Tone.Leaf, "Watch", 22) { Icon = "video", FontSize = 30 }));
        Screen.Add(new Bubble(offers) { TailFrom = new(.3f, 1), TailLength = 30, Padding = new(26, 22) }.At(60, 128));
        // Nothing to pay: the next tap clears it.
        Screen.Add(new Bubble(new Panel { With = [new Row { Gap = 10, Align = new(.5f) }], Children = [Badge.Check(19), Lettering.Plain("Free", 32)] }) { Padding = new(20, 12), TailLength = 24 }.Over(905, 748));
        // What a workshop has ready.
        var ready = new Panel { With = [new Row { Gap = 6, Align = new(.5f) }], Children = [Icons.Inline("butterLamp", 96), Icons.Inline("butterLamp", 96), Badge.Check(20)] };
        Screen.Add(new Bubble(ready) { Padding = new(18, 18, 18, 16), TailLength = 26 }.Over(1150, 672));
        // Being mended.
        var bar = new Bar(Tone.Sky, 40) { Value = .4f, Text = "12:40", Rect = { Size = new(170, 40) } };
        var speedUp = new BlockButton(Tone.Plum, radius: 20) { Glyph = "speedUp", Icon = "cash", Price = "2", FontSize = 30, Rect = { Size = new(150, 72) } };
        // Over the bridge, in nearly the same place where AddSigns shows the goods it needs: a
        // bridge is either waiting for goods or being mended.
        Screen.Add(new Bubble(new Panel { With = [new Row { Gap = 14, Align = new(.5f) }], Children = [bar, speedUp] }) { Padding = new(20, 14), TailLength = 26 }.Over(1060, 440));
    }

    static Panel Offer(string energy, BlockButton button)
    {
        // Sets the size on the button it is given, so both offers get equal buttons whatever the
        // caller chose. The row's width starts at 0 and grows with its content, while its height
        // stays at the button's 76.
        button.Rect.Size = new(180, 76);
        return new() { With = [new Row { Gap = 22, Align = new(.5f), FitsWidth = true }], Rect = { Size = new(0, 76) }, Children = [new Amount("expeditionEnergy", energy, 36), button] };
    }

    void AddQuest()
    {
        Screen.Add(Face("jeff", 0xF6D08A, 72).At(30, 190));
        Screen.Add(new Pill(44, new TimeLabel("2d 4h", Palette.Cocoa, 26)).At(42, 336));
        Screen.Add(new Badge("!", Tone.Honey, 22).Around(158, 208));
        Screen.Add(Bubble.Speech("My map says bridge. The river disagrees.", 270).At(204, 212));
    }

    void AddSigns()
    {
        // Over the log that Create has chosen: what it costs to clear.
        Screen.Add(new Bubble(new Amount("expeditionEnergy", "4", 38)) { Padding = new(18, 12), TailLength = 24 }.Over(895, 745));
        // One need is short (5 of 8) and one is met (3 of 3), so both looks can be seen together.
        var goods = Needs(104, 26, ("driftwood", 5, 8), ("rope", 3, 3));
        Screen.Add(new Bubble(goods) { Padding = new(24, 20, 24, 32), TailLength = 28 }.Over(1060, 430));
        // Added after the bubble of goods, so it lies on top where the two meet.
        Screen.Add(Icons.Image("hammer", 104).Around(924, 252));
    }
}
