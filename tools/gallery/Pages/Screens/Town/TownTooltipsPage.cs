/*
 * Gathers the signs that can hang over the town, such as building times, places for decorations, a
 * find, a wish and an offer, on one page. The constructor hangs them at cells of the town and adds
 * the counters, the bubble for people and the menu after most of them. Create lays the page over a
 * land with some models exchanged, then stands three lots and a dog in it. The signs and the
 * models are tied together only by their coordinates, which are written in both places.
 */
namespace Corvane.Gallery;

/// <summary>What hangs over the things of the town. In the game only some of it is seen at a time.</summary>
public sealed class TownTooltipsPage : ScreenPage
{
    TownTooltipsPage()
    {
        AddSite();
        AddPoints();
        AddSurprise();
        AddDream();
        AddOffer();
        AddCounters();
        AddPeople();
        AddMenu();
    }

    [Template("Gallery/Screens: Town/Tooltips")]
    public static async Task<TownTooltipsPage> Create()
    {
        // C# evaluates the arguments from left to right, so Look is called before the constructor
        // hangs its signs.
        var page = await Over(
            LandPage.Look(0, 0, 12.4f, -1.45f, -1, ("squareFountain", "lot2"), ("loveCitySign", "glassWhale"), ("lilyHouse3", "buildingSite3"), ("cowshed", "buildingSite3"), ("cow", ""), ("newsBoard", "")),
            new TownTooltipsPage());
        // These cells return in AddPoints for the three lots and in AddDream for the dog. Move a
        // model and its sign has to move too. The loop awaits each one before it starts the next.
        foreach (var (model, x, y) in new[] { ("lot1", 2.9f, -10.5f), ("lot1", -1.85f, -12.9f), ("lot1", 1.2f, 4), ("dog", -.3f, 7.2f) })
            await page.Stand(model, new Vector2(x, y));
        return page;
    }

    /// <summary>How long it takes, and one that waits to be finished.</summary>
    void AddSite()
    {
        var time = new Bar(Tone.Honey, 40) { Value = .62f, Text = "2h 14m", Rect = { Size = new(196, 40) } };
        var row = new Panel { With = [new Row { Gap = 10, Align = new(.5f) }], Children = [Icons.Inline("hammer", 84), time] };
        Hang(new Bubble(row) { Padding = new(18, 18, 24, 16), TailLength = 26 }, 9.5f, -3.4f, 1.9f);
        // A pin alone, in contrast to the bubble with the bar, marks the site whose work is over.
        // The pin for the house further down turns IsReady off and carries an arrow instead.
        Hang(new Pin("hammer", 54), 7.5f, 2.5f, 1.9f);

        // A house that can have its next level.
        var grows = new Pin("population", 50) { IsReady = false };
        Put(grows, new RoundButton(Tone.Leaf, "up", 21), Middle(Anchor.TopRight), -12, -12);
        Hang(grows, -4.3f, 7.4f, 1.9f);
    }

    /// <summary>Where a decoration can stand: affordable, open, and for later.</summary>
    void AddPoints()
    {
        // The tone tells the three cases apart: green, milk and the grey with a lock, each over
        // its own lot.
        Hang(new RoundButton(Tone.Leaf, "add", 34), 2.9f, -10.5f, .1f);
        Hang(new RoundButton(Tone.Milk, "add", 34), 1.2f, 4, .1f);
        Hang(new RoundButton(Tone.Off, "lock", 34), -1.85f, -12.9f, .1f);
    }

    void AddSurprise()
    {
        var rarity = new Pill(44, new Glyph("star", 26).On(Tone.Honey), Lettering.Outlined("Unique decoration", 25, Tone.Honey.Ink)) { Color = Tone.Honey.Face };
        Hang(new Bubble(Lettering.Plain("Glass Whale", 32), rarity) { Padding = new(28, 16, 28, 20), TailLength = 26 }, -7.4f, 2.1f, 1.35f);
    }

    void AddDream()
    {
        var cloud = new Panel { With = [new ShapeImage { Shape = new ThoughtShape() }], Rect = { Size = new(148, 148) }, Children = [new ShapeImage { Shape = new PlateShape(Color.Hex(0xCFE8F7), 58), Rect = { Size = new(116) } }, Icons.Image("bone", 122)] };
        var place = new Panel { Rect = { Size = new(148, 204) } };
        // The cloud is 148 high in a place of 204, which leaves 56 free below it, and it is moved
        // 66 to the left. It so floats beside the dog's head and doesn't cover the dog.
        Put(place, cloud, Anchor.Top, -66, 0);
        Hang(place, -.3f, 7.2f, .75f);
    }

    /// <summary>A decoration that could stand here.</summary>
    void AddOffer()
    {
        var card = new Panel { Rect = { Size = new(480, 268) } };
        Put(card, new ShapeImage { Shape = new PlateShape(Color.Hex(0xEFF5D4), 92) }, Anchor.TopLeft, 2, -10, 184, 184);
        Put(card, Icons.Image("squareFountain", 226), Middle(Anchor.TopLeft), 94, -96);
        Put(card, new TimeLabel("1h", Palette.Cocoa, 32), Middle(Anchor.BottomLeft), 94, 38);
        Put(card, Lettering.Plain("Square Fountain", 34), Anchor.TopLeft, 206, 0);
        // Held, then needed: 9 bricks for the 3 that the fountain takes.
        Put(card, new Need("brick", 98), Anchor.TopLeft, 294, -56).Show(9, 3);
        Put(card, new BlockButton(Tone.Leaf, "Build") { Icon = "money", Price = "320", FontSize = 36 }, Anchor.BottomRight, 0, 0, 274, 76);
        Hang(new Bubble(card) { Padding = new(24, 22), TailFrom = new(.27f, 0), TailLength = 26 }, -2.1f, -3.6f, .2f);
    }

    void AddPeople()
    {
        // The tail starts at the upper edge, with 1 for y where the bubbles over the town have 0,
        // because this one hangs below the counters and points up at them.
        Put(new Bubble(Line("population", "Population: 126"), Line("prosperity", "Prosperity: 41")) { TailFrom = new(.32f, 1), TailLength = 22, Padding = new(22, 22) }, Anchor.TopLeft, 478, -126);

        static Panel Line(string icon, string text) => new() { With = [new Row { Gap = 10, Align = new(0, .5f) }], Children = [Icons.Inline(icon, 60), Lettering.Plain(text, 26)] };
    }
}
