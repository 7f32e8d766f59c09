/*
 * Lays out a shop window with one main prize on the left and two rows of four places beside it.
 * The constructor builds the frame and the shelf, then Create fills the shelf through AddMain,
 * AddThing and AddClosed. Place turns a column and a row into a position, and Price makes the
 * button for the main prize and the things alike. All texts and amounts are fixed examples.
 */
namespace Corvane.Gallery;

/// <summary>The shop of the dig: what can be had for old shards stands on the shelves of a little museum.</summary>
public sealed class DigShopPage : ScreenPage
{
    /// <summary>
    /// The main prize takes the first 400, followed by a gap of 24 and four columns of 282. That
    /// ends at 1552 and just fits into the width of 1584.
    /// </summary>
    const float Width = 1584, Main = 400, Room = 282;

    readonly StallWindow _window = new("Ray's Stall", StallWindow.Events);
    readonly Panel _shelf;

    DigShopPage()
    {
        Veil();
        Put(new Counter("money") { Text = "24,350", HasPlus = true }, Anchor.TopRight, -356, -12);
        Put(new Counter("shovel", 180) { Text = "4" }, Anchor.TopRight, -122, -12);
        Put(_window, Anchor.Center, 0, -58);
        // The heights 270 and 646 of the boards are repeated in Place as the floors of the rows,
        // so both have to change together.
        _shelf = Put(_window.Content, Shape(new ShelfShape([270, 646])).At(24, -2, Width, 772));
    }

    [Template("Gallery/Screens: Events/Finds")]
    public static async Task<DigShopPage> Create()
    {
        var page = new DigShopPage();
        page.AddMain();
        page.AddThing(0, 0, "shovel", "3", "applePie", "3", "2");
        page.AddThing(1, 0, "shovel", "3", "yogurt", "4", "2", isEnough: false);
        page.AddThing(2, 0, "shovel", "5", "money", "1,500", "12");
        page.AddThing(3, 0, "goldenFeed", "5", "money", "2,500", "6");
        page.AddThing(0, 1, "goldCompass", "", "money", "6,000", "4");
        page.AddThing(1, 1, "squareFountain", "", "money", "38,000", "1", isEnough: false);
        page.AddThing(2, 1, "harbourAnchor", "", "money", "44,000", "1", isEnough: false);
        page.AddClosed(3, 1, "shovel", "All bought");
        return await Over(LandPage.Look(4, 3, 11), page);
    }

    void AddMain()
    {
        Put(_shelf, Icons.Image("ray", 236).Around(112, 156));
        Put(_shelf, Bubble.Speech("One more rusty key!", 150, 30).At(236, 56));
        Put(_shelf, Shape(new BlockShape(Palette.Sign, 16, 8)).At(44, 588, 324, 66));
        Put(_shelf, Lettering.Outlined("Toy Windmill", 34, Palette.Sign.Ink).Around(206, 616));
        Put(_shelf, Icons.Image("toyWindmill", 276).Around(206, 470));
        // Comes after the toy and its sign so that the glass lies over the picture.
        Put(_shelf, Shape(new DomeShape()).At(66, 336, 280, 254));
        Put(_shelf, Price("rustyKey", "2/3", isEnough: false).Around(206, 708, 300, 78));
    }

    /// <summary>
    /// With isEnough false the button turns pale and the price is coloured through a tag in its
    /// text, so the price itself must not contain markup.
    /// </summary>
    static BlockButton Price(string icon, string price, bool isEnough = true) =>
        new BlockButton(isEnough ? Tone.Leaf : Tone.Milk) { Icon = icon, Price = isEnough ? price : $"<color=#{Tone.Berry.Lip.ToHex()}>{price}</color>", FontSize = 38 };

    (float X, float Floor) Place(int column, int row) => (Main + 24 + Room * (column + .5f), row == 0 ? 270 : 646);

    void AddThing(int column, int row, string icon, string count, string currency, string price, string left, bool isEnough = true)
    {
        // Column 0 in row 0 gives x = 400 + 24 + 141 = 565 and a floor of 270. Everything else
        // hangs on these two numbers, with smaller y lying higher: the picture above the floor,
        // the price below it.
        var (x, floor) = Place(column, row);
        Put(_shelf, Icons.Image(icon, 206).Around(x, floor - 92));
        // An empty count leaves out the number, as for things sold as a single piece.
        if (count != "")
            Put(_shelf, Lettering.Outlined(count, 44).Around(x, floor - 22));
        Put(_shelf, new Pill(44, Lettering.Plain("×" + left, 28)) { Color = Palette.Butter }.Around(x + 92, floor - 186));
        Put(_shelf, Price(currency, price, isEnough).Around(x, floor + 62, 224, 78));
    }

    void AddClosed(int column, int row, string icon, string text)
    {
        // Uses the same spot as AddThing, but the picture is grey and faded, a plain sign takes
        // the place of the price button, and the pill with the remaining number is left out.
        var (x, floor) = Place(column, row);
        var picture = Put(_shelf, Icons.Image(icon, 206).Around(x, floor - 92));
        (picture.Material, picture.Color) = (Grey.Material, Color.White.Fade(.6f));
        var sign = Put(_shelf, Shape(new BlockShape(Tone.Off, 24, 7)).Around(x, floor + 62, 224, 74));
        Put(sign, Lettering.Plain(text, 30, Tone.Off.Ink), Anchor.Center, 0, 3);
    }
}
