/*
 * Shows a workshop on the map with its production queue in a panel at the bottom. The constructor
 * adds the expedition's signs and fills the shared _panel: the recipe on the left, the channel
 * with its four slots on the right. Create then lays the land and awaits the things on it, and
 * marks the workshop as chosen. The states in the queue are fixed samples, not the result of a
 * running clock.
 */
namespace Corvane.Gallery;

/// <summary>A workshop upriver. What it makes floats down a channel: put in at the left, taken out at the right.</summary>
public sealed class RiverWorkshopPage : UpriverPage
{
    /// <summary>
    /// One slot is 1180 / 4 = 295 wide. Places in the channel are counted in slots from its left
    /// edge, so the middle of the first is .5 and that of the last 3.5.
    /// </summary>
    const float StreamWidth = 1180, StreamHeight = 216, Slot = StreamWidth / 4;

    readonly BottomPanel _panel = new("Keeper's Workshop");

    RiverWorkshopPage() : base(9.2f)
    {
        AddExpeditionHud(hasButtons: false);
        _panel.Rect.Size = new(1716, 428);
        Screen.Add(_panel);
        AddRecipe();
        AddStream();
    }

    /// <summary>
    /// The initializer runs before the base constructor, as C# does for all instance initializers.
    /// So the list is there even if a base class reads it while it is being constructed. The same
    /// holds for River.
    /// </summary>
    protected override IReadOnlyList<(float, float, float)> Explored { get; } = [(900, 520, 640), (300, 560, 420), (1400, 640, 380)];

    protected override IReadOnlyList<Vector3> River { get; } =
        [new(-260, 640, 1.2f), new(100, 560, 1.2f), new(420, 560, 1.15f), new(700, 640, 1.15f), new(1100, 720, 1.2f), new(1400, 640, 1.2f), new(1640, 470, 1.2f), new(2100, 330, 1.2f)];

    [Template("Gallery/Screens: Travels/River workshop")]
    public static async Task<RiverWorkshopPage> Create()
    {
        var page = new RiverWorkshopPage();
        page.AddLand();
        await page.AddThings(
            ("lanternPost", 560, 470, 1, 0), ("pine1", 330, 400, 1, 0), ("pine3", 250, 450, 1, 0), ("oak1", 1290, 420, 1, 0), ("rock1", 1180, 560, .9f, 0), ("bramble", 1410, 470, 1.3f, 0), ("reeds1", 640, 580, .8f, 0),
            ("reeds2", 1240, 640, .8f, 0), ("tallGrass", 480, 430, 1, 0), ("flowers1", 720, 540, 1, 0), ("flowers2", 1050, 590, 1, 0), ("boat", 330, 580, 1, 80), ("jeff", 700, 500, 1.2f, -60), ("pine2", 640, 300, 1, 0), ("bush", 1130, 370, 1, 0));
        // Choose needs what Stand returns, so the workshop has to be standing first.
        Choose(await page.Stand("lanternWorkshop", 920, 440, 1));
        await page.AddClouds();
        return page;
    }

    void AddRecipe()
    {
        var card = Shape(new BlockShape(Palette.Card, 28, 7));
        card.Add(Lettering.Plain("Butter Lamp", 34).At(24, 18), new TimeLabel("20m", Palette.Cocoa, 30).At(306, 22));
        var tile = new ItemTile("butterLamp", 168, 168) { IsChosen = true, Count = "2" };
        card.Add(tile.At(26, 92));
        float y = 72;
        // The green plate and the check are the same for both lines and are not worked out from
        // the numbers. They fit these samples, 5/2 and 8/2.
        foreach (var (icon, have, need) in new[] { ("rope", 5, 2), ("butter", 8, 2) })
        {
            var line = Shape(new PlateShape(Color.Hex(0xEAF3CF), 22));
            line.Add(Icons.Image(icon, 74).Around(32, 26), Lettering.Plain($"{have}/{need}", 30, Tone.Leaf.Ink).Around(104, 27), Badge.Check(14).Around(158, 26));
            card.Add(line.At(222, y + 4, 180, 54));
            y += 76;
        }
        _panel.Content.Add(card.At(26, 44, 428, 318));
    }

    /// <summary>
    /// From left to right: the free slot, the lamp that is next, the one being made, and two
    /// finished ones that share the last slot, at 3.28 and 3.68 around its middle. The light grows
    /// along the way, and only the finished ones reach 1.
    /// </summary>
    void AddStream()
    {
        var stream = Shape(new StreamShape());
        // Free: the recipe is dropped here.
        stream.Add(Shape(new PlateShape(Palette.White.Fade(.22f), 60) { Line = (Palette.White, 5), IsDashed = true }).Around(Slot * .5f + 8, 100, 200, 128));
        stream.Add(new Glyph("add", 56).Around(Slot * .5f + 8, 100, 56, 56));
        Float(stream, 1.5f, 150, .62f);
        Float(stream, 2.45f, 176, .85f);
        Float(stream, 3.28f, 168, 1);
        Float(stream, 3.68f, 168, 1);
        _panel.Content.Add(stream.At(482, 44, StreamWidth, StreamHeight));

        // What stands below belongs to the panel and not to the channel, so each x starts with the
        // channel's left edge, 482. The channel ends at 44 + 216 = 260.
        float below = 276;
        _panel.Content.Add(Hand("Drag it here").Around(482 + Slot * .5f + 8, below + 42), Lettering.Plain("Next", 30, Palette.Mocha).Around(482 + Slot * 1.5f, below + 42));
        // The bar and the button share the third slot, which runs from 590 to 885 in the channel.
        // The bar ends at 649 + 68 = 717 and the button begins at 796.5 - 69 = 727.5, so neither
        // can grow much.
        _panel.Content.Add(new Bar(Tone.Sky, 42) { Value = .64f, Text = "7:12" }.Around(482 + Slot * 2.2f, below + 42, 136, 42));
        _panel.Content.Add(new BlockButton(Tone.Plum, radius: 20) { Glyph = "speedUp", Icon = "cash", Price = "1", FontSize = 30 }.Around(482 + Slot * 2.7f, below + 42, 138, 72));
        _panel.Content.Add(new BlockButton(Tone.Leaf, "Collect") { FontSize = 38 }.Around(482 + Slot * 3.5f, below + 42, 262, 88));
    }

    static Panel Hand(string text) =>
        new() { With = [new Row { Gap = 10, Align = new(.5f) }], Children = [Icons.Inline("handUp", 104), Lettering.Plain(text, 30)] };

    /// <summary>
    /// Puts a lamp into the channel, with its middle at the given slot: 1.5 gives x = 442.5. The
    /// light mixes its tint from blue to white. From 1 on it also gets a glow, which is added first
    /// to lie behind the lamp.
    /// </summary>
    static void Float(Panel stream, float slot, float size, float light)
    {
        float x = slot * Slot;
        if (light >= 1)
        {
            var glow = Icons.Image("fx-glow", size * 1.5f);
            glow.Color = Color.Hex(0xFFE08A).Fade(.8f);
            stream.Add(glow.Around(x, 84));
        }
        var lantern = Icons.Image("butterLamp", size);
        lantern.Color = Color.Lerp(Color.Hex(0x7FB9CF), Color.White, light);
        stream.Add(lantern.Around(x, 88));
    }
}
