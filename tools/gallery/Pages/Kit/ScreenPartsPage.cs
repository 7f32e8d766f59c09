/*
 * Builds a still picture of the game's main screen from sample data. The constructor puts a plain
 * green background down first, then the counters, the people and menu buttons, and last the
 * factory panel. Things that lie directly on the page go through Put, which anchors them in the
 * page's area. The right half of the factory panel goes through AddAt, which measures from the top
 * left corner of the panel's content. All numbers and texts are fixed samples, so nothing here
 * follows a game state.
 */
namespace Corvane.Gallery;

/// <summary>Shows the UI that lies over the world: counters, characters with quests, menus, and the panel of a factory.</summary>
[Template("Gallery/UI kit/Over the world")]
public sealed class ScreenPartsPage : PaperPage
{
    /// <summary>
    /// Times and counts are finished texts, not numbers. An empty count also marks the chosen
    /// product, see AddFactory.
    /// </summary>
    static readonly (string Icon, string Time, string Count)[] Goods =
    [
        ("bread", "5m", "6"), ("cornMuffin", "12m", "4"), ("strawberryCake", "25m", ""),
        ("applePie", "40m", "0"), ("popcorn", "30m", "2"), ("chocolate", "1h", "0")
    ];

    public ScreenPartsPage()
    {
        // Goes in first, so that everything added later lies in front of it.
        Put(new Image { Color = Color.Hex(0x8FC35E) }, Anchor.Fill, default);
        AddCounters();
        AddPeople();
        AddFactory();
    }

    void AddCounters()
    {
        // Offsets start at the anchor: a negative y moves down, and a negative x moves left from a
        // right-hand anchor.
        Put(new Counter("population", 204) { Text = "126", Limit = "/140" }, Anchor.TopLeft, new(478, -32));
        // The level is set apart from the text and has to match it: 88 / 120 is about .733.
        Put(new Counter("farmBarn", 214) { Text = "88/120", Level = .733f }, Anchor.TopLeft, new(734, -32));
        Put(new Counter("money") { Text = "24,350", HasPlus = true }, Anchor.TopRight, new(-362, -32));
        Put(new Counter("cash", 186) { Text = "128", HasPlus = true }, Anchor.TopRight, new(-122, -32));
        Put(new RoundButton(Tone.Milk, "settings"), Anchor.TopRight, new(-22, -26));
    }

    void AddPeople()
    {
        (string, int, Color)[] people = [("ted", 250, Color.Hex(0xF6C15E)), ("lily", 398, Color.Hex(0xC9A3E4)), ("sam", 546, Color.Hex(0x7CC7BE))];
        // The middle number is a distance from the top, and 56 - y turns it into an offset: 250,
        // 398 and 546 become -194, -342 and -490.
        foreach (var (face, y, back) in people)
            Put(new Portrait(App.Assets.Get<Sprite>(face), back), Anchor.TopLeft, new(28, 56 - y));
        // The two badges use the offsets of the first and third portraits, -194 and -490, so they
        // must move along with them.
        Put(Badge.Check(20), Anchor.TopLeft, new(110, -194));
        Put(new Badge("!", Tone.Honey, 20), Anchor.TopLeft, new(110, -490));
        Put(new MenuButton(Tone.Honey, "bakery", "Shop", 148), Anchor.TopRight, new(-16, -230));
        Put(new MenuButton(Tone.Sky, "hammer", "Edit"), Anchor.TopRight, new(-194, -254));
    }

    void AddFactory()
    {
        var panel = new BottomPanel("Bakery") { Rect = { Size = new(1700, 408) } };
        // Opens the panel again when it is closed, so that the page doesn't lose it.
        panel.Closing = () => panel.Open();
        Put(panel, Anchor.Bottom, new(0, 20));

        // The size fits four columns and two rows exactly: 4 * 132 + 3 * 12 = 564 and 2 * 150 + 12
        // = 312. The six goods and two locked tiles fill all eight cells.
        var tiles = new Panel
        {
            With = [new Grid { CellSize = new(132, 150), Gap = new(12), Columns = 4 }],
            Rect = { Anchor = Anchor.TopLeft, Position = new(26, -34), Size = new(564, 312) }
        };
        foreach (var (icon, time, count) in Goods)
            tiles.Object.AddChild(new ItemTile(icon, 132, 150) { Time = time, Count = count, IsChosen = count == "" });
        tiles.Object.AddChild(new ItemTile("caramel", 132, 150) { Lock = "Level 18" });
        tiles.Object.AddChild(new ItemTile("lollipop", 132, 150) { Lock = "Level 22" });
        panel.Content.Object.AddChild(tiles);

        var needs = new Panel
        {
            With = [new Row { Gap = 18, Align = new(.5f) }],
            Rect = { Anchor = Anchor.FillTop, Size = new(0, 112), Position = new(0, -64) }
        };
        // Each entry holds the stock first and the required amount second. All three are covered
        // here, such as 2 butter where 1 is needed.
        foreach (var (icon, have, need) in new[] { ("sugar", 12, 3), ("butter", 2, 1), ("egg", 5, 2) })
        {
            var good = new Need(icon, 112);
            good.Show(have, need);
            needs.Object.AddChild(good);
        }
        var bake = new BlockButton(Tone.Leaf, "Bake") { FontSize = 38 };
        bake.Rect.Anchor = Anchor.FillBottom;
        // The anchor stretches the button across the card, so the width is a difference: 424 - 44
        // leaves 380.
        bake.Rect.Size = new(-44, 80);
        bake.Rect.Position = new(0, 22);
        var title = Lettering.Plain("Strawberry Cake", 34);
        title.Rect.Anchor = Anchor.TopLeft;
        title.Rect.Position = new(26, -12);
        // Starts 26 to the right of the tiles, which end at 26 + 564 = 590, and ends at 1040,
        // before the oven's column at 1068.
        panel.Content.Object.AddChild(new Panel
        {
            With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 26 } }],
            Rect = { Anchor = Anchor.TopLeft, Position = new(616, -32), Size = new(424, 316) },
            Children = [title, needs, bake],
        });
        AddOven(panel.Content);
        AddShelf(panel.Content);
    }

    /// <summary>Adds the product that the factory is making, the next one in the queue, and a slot that is for sale.</summary>
    static void AddOven(Panel paper)
    {
        // The fill and the remaining time are separate samples; neither is calculated from the
        // other.
        var time = new Bar(Tone.Honey) { Value = .62f, Text = "1:52" };
        time.Rect.Size = new(174, 40);
        var speedUp = new BlockButton(Tone.Plum, radius: 20) { Glyph = "speedUp", Icon = "cash", Price = "2", FontSize = 30 };
        speedUp.Rect.Size = new(174, 64);
        AddAt(paper, 1068, 32, 330, 150, new Panel
        {
            With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 26, 7) }, new Row { Padding = new(12, 0, 16, 7), Gap = 10, Align = new(.5f) }],
            Children = [Icons.Inline("bread", 124), new Panel { With = [new Column { Gap = 10 }], Children = [time, speedUp] }],
        });
        AddAt(paper, 1414, 32, 112, 143, new Panel
        {
            With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 24 } }],
            Children = [Icons.Image("cornMuffin", 92)]
        });
        var price = new Panel { With = [new Row { Gap = 6, Align = new(.5f) }], Children = [Icons.Inline("cash", 44), Lettering.Plain("12", 27)] };
        // The three slots end at 1398, 1526 and 1646. The last edge is also the right edge of the
        // shelf below, 1068 + 578.
        AddAt(paper, 1534, 32, 112, 143, new Panel
        {
            With =
            [
                new ShapeImage { Shape = new PlateShape(Color.Clear, 22) { Line = (Palette.Crust, 4), IsDashed = true } },
                new Column { Gap = 14, Align = new(.5f) }
            ],
            Children = [new Glyph("add", 44) { Color = Palette.Crust }, price],
        });
    }

    static void AddShelf(Panel paper)
    {
        var shelf = new Panel { With = [new ShapeImage { Shape = new WellShape(Color.Hex(0xF4DDB2), Palette.Biscuit, 24) }] };
        // The bottom edge, 196 + 152 = 348, lines up with that of the recipe card, 32 + 316.
        AddAt(paper, 1068, 196, 578, 152, shelf);
        shelf.Object.AddChild(new ShapeImage
        {
            Shape = new BlockShape(Palette.Wood, 10, 9),
            Rect = { Anchor = Anchor.FillBottom, Size = new(16, 34), Position = new(0, 10) }
        });
        string[] goods = ["cornMuffin", "cornMuffin", "bread"];
        for (int i = 0; i < goods.Length; i++)
        {
            var good = Icons.Image(goods[i], 108);
            // With the pivot in the middle, the position is the centre of the picture. The centres
            // lie 115 apart, at 57.5, 172.5 and 287.5.
            good.Rect.Anchor = Anchor.BottomLeft with { Pivot = new(.5f) };
            good.Rect.Position = new((i + .5f) * 115, 82);
            shelf.Object.AddChild(good);
        }
    }

    /// <summary>
    /// Takes y as a distance down from the top and negates it for the anchor. Anchor, position and
    /// size of the thing are overwritten, so setting them beforehand has no effect.
    /// </summary>
    static void AddAt(Panel paper, float x, float y, float width, float height, UIComponent thing)
    {
        thing.Rect.Anchor = Anchor.TopLeft;
        thing.Rect.Position = new(x, -y);
        thing.Rect.Size = new(width, height);
        paper.Object.AddChild(thing);
    }

    void Put(UIComponent thing, Anchor anchor, Vector2 position)
    {
        thing.Rect.Anchor = anchor;
        // Only a filling thing has its margins cleared, so that it covers the whole area. Others
        // keep the size they came with.
        if (anchor == Anchor.Fill)
            thing.Rect.Margins = 0;
        thing.Rect.Position = position;
        Area.Object.AddChild(thing);
    }
}
