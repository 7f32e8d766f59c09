/*
 * Builds the market screen: a keeper, a desk with the time left, and eight places in two rows of
 * four. An index from 0 to 7 gives the column as index % 4 and the row as index / 4. AddPlace
 * makes the body and awning of a stall, adds it to the Screen and returns it, and the callers then
 * fill it with goods, a price or a shutter. AddFree does its own placing, as an empty place has no
 * awning.
 */
namespace Corvane.Gallery;

/// <summary>A row of stalls, each with one offer for a short time, and who keeps them.</summary>
public sealed class MarketPage : ScreenPage
{
    const float Left = 520, Top = 130, Width = 316, Height = 440, Gap = 26;

    /// <summary>
    /// One colour to a column, picked by index % 4. The special stall passes its own colour
    /// instead.
    /// </summary>
    static readonly Color[] Awnings = [Tone.Berry.Face, StallWindow.Orders, Tone.Sky.Face, Tone.Honey.Face];

    MarketPage(Sprite keeper)
    {
        Veil();
        AddTitle("Market");
        Screen.Add(new Figure(keeper, 880).OnFoot(244, 1176));
        AddDesk();
        AddStall(0, "wool", 5, "430");
        AddSpecial(1);
        AddStall(2, "strawberry", 8, "264");
        AddStall(3, "plank", 4, "158");
        AddStall(4, "honey", 3, "446");
        AddSold(5);
        AddStall(6, "cocoa", 3, "218");
        AddFree(7);
    }

    [Template("Gallery/Screens: Trade/Market")]
    public static async Task<MarketPage> Create() => await Over(LandPage.Look(-4, 0, 12), new MarketPage(await LoadFigure("jeff")));

    /// <summary>How long the goods stay, and what it costs not to wait.</summary>
    void AddDesk()
    {
        Screen.Add(new Panel
        {
            With = [new ShapeImage { Shape = new WoodPanelShape() }, new Column { Gap = 10, Align = new(.5f), Padding = new(0, 0, 0, 12) }],
            Children =
            [
                Lettering.Plain("New goods in", 30, Palette.Mocha), new TimeLabel("1:42:10", Palette.Cocoa, 46),
                new BlockButton(Tone.Plum, "Now") { Icon = "cash", Price = "7", FontSize = 36, Rect = { Size = new(340, 84) } },
            ],
        }.At(34, 776, 436, 278));
    }

    Panel AddPlace(int index, Color awning, DrawnShape back)
    {
        // Index 5 gives column 1 and row 1: x = 520 + 342 = 862 and y = 130 + 466 + 30 = 626. The
        // 30 leaves room for the awning, so what is put into the stall is measured from 30 below
        // the top of its place.
        var stall = Shape(back).At(Left + index % 4 * (Width + Gap), Top + index / 4 * (Height + Gap) + 30, Width, Height - 30);
        stall.Add(new ShapeImage { Shape = new AwningShape(awning), TakesPointers = false, Rect = { Anchor = Anchor.FillTop, Size = new(24, 62), Position = new(0, 30) } });
        Screen.Add(stall);
        return stall;
    }

    void AddStall(int index, string good, int amount, string price)
    {
        var stall = AddPlace(index, Awnings[index % 4], new BlockShape(Palette.Card, 26, 8));
        AddShelf(stall);
        AddGoods(stall, good, amount, 196, Width / 2);
        stall.Add(Price(Tone.Leaf, "money", price));
    }

    void AddSpecial(int index)
    {
        var stall = AddPlace(index, Tone.Plum.Face, new BlockShape(Tone.Honey with { Face = Color.Hex(0xFFE9AE), Light = Palette.White }, 26, 8));
        AddShelf(stall);
        // Two goods share the shelf, so they are smaller than the usual 196. They sit left of
        // centre as a pair because each has its amount at its right.
        AddGoods(stall, "metal", 6, 150, 80);
        AddGoods(stall, "paper", 6, 150, 222);
        stall.Add(Price(Tone.Plum, "cash", "14"));
        var discount = new Panel
        {
            With = [new ShapeImage { Shape = new BlockShape(Tone.Berry, 18, 6) }, new Row { Align = new(.5f), Padding = new(0, 0, 0, 6) }],
            Children = [Lettering.Outlined("-33%", 34, Tone.Berry.Ink)],
        }.Around(Width - 62, 26, 124, 62);
        discount.Object.Angles = new(0, 0, -7);
        stall.Add(discount);
    }

    /// <summary>Its shutter is down until new goods come.</summary>
    void AddSold(int index)
    {
        var stall = AddPlace(index, Awnings[index % 4], new BlockShape(Palette.Wood, 26, 8));
        // Seven slats, 46 apart and 44 high, leave lines of 2 between them and reach from 58 to
        // 378 of the stall's 410.
        for (int i = 0; i < 7; i++)
            stall.Add(new ShapeImage { Shape = new BlockShape(Palette.Wood with { Face = Color.Hex(0xD9A05E) }, 8, 5, 3) { HasShadow = false } }.At(16, 58 + i * 46, Width - 32, 44));
        stall.Add(new TitleBoard("Sold", 38, 190).Around(Width / 2, 222));
    }

    /// <summary>Room for one more stall.</summary>
    void AddFree(int index)
    {
        var place = Shape(new PlateShape(Palette.Dim.Fade(.35f), 26) { Line = (Palette.White.Fade(.85f), 5), IsDashed = true })
            .At(Left + index % 4 * (Width + Gap), Top + index / 4 * (Height + Gap), Width, Height);
        place.Add(new Glyph("add", 110) { Drop = Palette.Dim }.Around(Width / 2, 150), Lettering.Outlined("One more stall", 32).Centred().Around(Width / 2, 262, Width - 40, 80));
        // Price has already centred the button at 342; this second call moves it to 372. The place
        // starts 30 higher than a stall, so the button ends up level with those beside it.
        place.Add(Price(Tone.Plum, "cash", "2").Around(Width / 2, 372));
        Screen.Add(place);
    }

    /// <summary>
    /// Measured inside a stall body that begins 30 below its place; a parent that begins elsewhere
    /// has to move the button.
    /// </summary>
    static BlockButton Price(Tone tone, string icon, string price) => new BlockButton(tone, radius: 22) { Icon = icon, Price = price, FontSize = 38 }.Around(Width / 2, 342, Width - 36, 88);

    /// <summary>
    /// Sticks out 8 beyond the stall on both sides.
    /// </summary>
    static void AddShelf(Panel stall) => stall.Add(new ShapeImage { Shape = new BlockShape(Palette.Wood, 10, 9) }.At(-8, 244, Width + 16, 32));

    static void AddGoods(Panel stall, string good, int amount, float size, float x)
    {
        // The middle rises with the size, so goods of different sizes stand on the same shelf: 196
        // gives 165.8 and 150 gives 186.5, and both reach some 8 to 10 below 254.
        stall.Add(Icons.Image(good, size).Around(x, 254 - size * .45f));
        stall.Add(new Pill(48, Lettering.Plain($"{amount}", 32)).Around(x + size * .34f, 240));
    }
}
