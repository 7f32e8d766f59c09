/*
 * Shows the window of the barn with tabs, shelves, a selling bubble and a silo. The constructor
 * makes _window first, since AddTabs, AddShelves and AddSilo put their parts into its content.
 * AddShelves lays out Goods row by row through AddGood and then opens AddSale at the bread.
 * Amounts, price and fill are fixed, so what is told twice, such as the 12 breads, has to be
 * changed in both places.
 */
namespace Corvane.Gallery;

/// <summary>The inside of the barn: goods stand on its shelves, and a silo at the side shows how full it is.</summary>
public sealed class BarnPage : ScreenPage
{
    const int Columns = 7;
    const float Step = 148, Floor = 146;

    static readonly (string Icon, string Amount)[] Goods =
    [
        ("wheat", "14"), ("bread", "12"), ("corn", "11"), ("egg", "9"), ("milk", "7"), ("carrot", "6"), ("sugar", "5"),
        ("strawberry", "5"), ("butter", "4"), ("plank", "4"), ("cheese", "3"), ("cornMuffin", "3"), ("pumpkin", "2"), ("strawberryJam", "2"),
        ("brick", "2"), ("applePie", "2"), ("cotton", "1"), ("glass", "1"), ("yarn", "1"), ("cloth", "1"), ("lavender", "1"),
        ("honey", "1"), ("tomato", "1"), ("popcorn", "1"), ("scarf", "1"), ("paper", "1"), ("mushroom", "1"), ("lemon", "1"),
    ];

    readonly StallWindow _window;

    BarnPage()
    {
        Veil();
        AddPurse();
        _window = Put(new StallWindow("Barn", StallWindow.Shop) { Closing = () => { } }, Anchor.Center, 0, -58);
        AddTabs();
        AddShelves();
        AddSilo();
    }

    [Template("Gallery/Screens: Home/Barn")]
    public static Task<BarnPage> Create() => Over(LandPage.Look(5.4f, 4.6f, 11), new BarnPage());

    void AddTabs()
    {
        (string Icon, string Text)[] tabs = [("farmBarn", "All"), ("wheat", "Crops"), ("bread", "Goods"), ("toolBox", "Materials")];
        for (int i = 0; i < tabs.Length; i++)
            Put(_window.Content, new SideTab(tabs[i].Icon, tabs[i].Text) { IsChosen = i == 0 }, Anchor.TopLeft, 18, -8 - i * 124);
        Put(_window.Content, new BlockButton(Tone.Sky, "Paint", 26) { Icon = "brush", FontSize = 34 }, Anchor.TopLeft, 22, -660, 234, 94);
    }

    void AddShelves()
    {
        // The mask cuts what is put into the room at 1076 by 750. The bubble of the sale goes into
        // the window instead, so it is not cut.
        var room = Put(_window.Content, new Panel { With = [new ShapeImage { Shape = new WellShape(Color.Hex(0xE9C08A), Color.Hex(0xB57A42), 28, 6) }, new Mask()] }, Anchor.TopLeft, 286, -4, 1076, 750);
        for (int i = 0; i < 9; i++)
            Put(room, new Image { Color = Color.Hex(0xD9A768) }, Anchor.TopLeft, 118 + i * 120, 0, 4, 760);
        for (int row = 0; row < 5; row++)
        {
            float floor = Floor + row * 180;
            Put(room, new ShapeImage { Shape = new BlockShape(Palette.Wood, 8, 10) }, Anchor.TopLeft, -10, -floor, 1096, 32);
            // Row 2, place 3 is entry 17. The second condition ends a row that the list does not
            // fill: with 28 entries, row 4 starts at 28 and gets no goods.
            for (int i = 0; i < Columns && row * Columns + i < Goods.Length; i++)
                AddGood(room, Goods[row * Columns + i], 94 + i * Step, floor);
        }
        // The bread is entry 1 of Goods, so it stands one step from the start of the first shelf.
        // Another order in Goods needs another place here.
        AddSale(94 + Step, Floor);
    }

    static void AddGood(UIComponent room, (string Icon, string Amount) good, float x, float floor)
    {
        // The pivot at the lower middle makes x the middle of the good and sets its foot 12 below
        // the upper edge of the shelf, so that it does not float.
        Put(room, Icons.Image(good.Icon, 132), Anchor.TopLeft with { Pivot = new(.5f, 0) }, x, -floor - 12);
        // A price tag of the shelf.
        Put(room, new Pill(34, Lettering.Plain(good.Amount, 25)), Middle(Anchor.TopLeft), x, -floor - 15);
    }

    /// <summary>Bread was tapped: how many shall go, and what they bring.</summary>
    void AddSale(float x, float floor)
    {
        // 286 is the room's own offset in the window, and 240 is where the tip lies in the
        // bubble's width. For the bread this gives 286 + 242 - 240 = 288, so the tip is at 528, in
        // line with the middle of the bread.
        var place = Put(_window.Content, Shape(new BubbleShape(Palette.White, new(240, -26), 30)), Anchor.TopLeft, 286 + x - 240, -floor - 62, 480, 200);
        Put(place, Lettering.Plain("Bread", 34), Anchor.TopLeft, 30, -16);
        Put(place, Lettering.Plain("12 in the barn", 24, Palette.Mocha), Anchor.TopRight, -30, -24);
        Put(place, new RoundButton(Tone.Milk, "remove", 34), Anchor.BottomLeft, 26, 26);
        Put(place, Lettering.Plain("6", 44), Middle(Anchor.BottomLeft), 134, 62);
        Put(place, new RoundButton(Tone.Milk, "add", 34), Anchor.BottomLeft, 172, 26);
        Put(place, new BlockButton(Tone.Leaf, "Sell", 24) { Icon = "money", Price = "72", FontSize = 34 }, Anchor.BottomRight, -24, 20, 200, 92);
    }

    void AddSilo()
    {
        // 103 of 125 is .824, given here as .82; the value and the two texts on the bar have to be
        // changed together.
        var silo = Put(_window.Content, new Bar(Tone.Honey, 150, isVertical: true) { Value = .82f }, Anchor.TopRight with { Pivot = new(.5f, 1) }, -126, -122, 150, 436);
        // Marks at the quarters: 436 / 4 = 109.
        for (int i = 1; i < 4; i++)
            Put(silo, new ShapeImage { Shape = new PlateShape(Palette.Wood.Lip.Fade(.35f), 3) }, Anchor.Top, 0, -i * 109, 150, 7);
        // Added after the bar, so the roof covers its upper end.
        Put(_window.Content, Icons.Image("siloRoof", 206), Anchor.TopRight with { Pivot = new(.5f, 1) }, -126, 32);
        Put(silo, Lettering.Outlined("103", 56), Anchor.Center, 0, 14);
        Put(silo, Lettering.Outlined("of 125", 30), Anchor.Center, 0, -34);
        Put(_window.Content, new BlockButton(Tone.Leaf, "Enlarge", 26) { FontSize = 36 }, Anchor.TopRight with { Pivot = new(.5f, 1) }, -126, -660, 216, 94);
        Put(_window.Content, new Pill(40, Icons.Inline("warehouse", 44), Lettering.Plain("+25", 26)), Anchor.TopRight with { Pivot = new(.5f, 1) }, -126, -592);
    }
}
