/*
 * Shows the shop window for diamonds or for coins, with offers at the left and packages beside
 * them. The constructor sets _coin and _window and then calls FillCash or FillMoney, which hand
 * their fixed lists to AddOffer and AddPackage. AddPackage draws its picture through AddPile from
 * the entry of Piles with the same index. Left and Top turn columns and rows into places, and a
 * column may be a fraction because offers are wider than packages.
 */
namespace Corvane.Gallery;

/// <summary>Diamonds and coins for money: the more, the larger what they come in. Offers stand before the packages, with the trader who makes them.</summary>
public sealed class BankPage : ScreenPage
{
    const float CardWidth = 356, CardHeight = 368, Gap = 22;

    /// <summary>What lies in the picture: name, place from its middle, size, turn in degrees.</summary>
    static readonly (string Icon, float X, float Y, float Size, float Turn)[][] Piles =
    [
        [("", -34, -6, 96, 12), ("", 36, -14, 108, -8)],
        [("", 0, 34, 92, 0), ("", -62, -14, 96, 14), ("", 62, -12, 92, -14), ("", 2, -26, 108, 4)],
        [("Sack", 6, 14, 180, 0), ("", -74, -42, 84, 12), ("", 78, -46, 78, -10)],
        [("", -34, 54, 86, 14), ("", 38, 56, 86, -12), ("", 2, 66, 96, 0), ("Crate", 0, -12, 186, 0), ("", 96, -52, 72, -12)],
        [("Chest", 0, 14, 208, 0), ("", -44, 24, 80, 14), ("", 44, 24, 80, -14), ("", 0, 32, 92, 0), ("ChestFront", 0, 14, 208, 0), ("", -98, -54, 70, 10)],
        [("Sack", -108, 18, 138, 6), ("Crate", 108, 12, 140, 0), ("Chest", 0, 18, 222, 0), ("", -50, 32, 84, 14), ("", 50, 32, 84, -14), ("", 0, 48, 104, 0), ("ChestFront", 0, 18, 222, 0), ("", -112, -54, 72, 10), ("", 104, -56, 78, -10), ("", 66, -66, 64, 8)],
    ];

    readonly string _coin;
    readonly StallWindow _window;

    BankPage(bool isCash)
    {
        // Has to be set before the filling starts: AddPile builds the names of its icons from it,
        // and AddPackage chooses its colours by it.
        _coin = isCash ? "cash" : "money";
        Veil();
        _window = Put(new StallWindow(isCash ? "Diamonds" : "Coins", isCash ? StallWindow.Premium : StallWindow.Events) { Closing = () => { } }, Anchor.Center, 0, -58);
        if (isCash)
            FillCash();
        else
            FillMoney();
    }

    [Template("Gallery/Screens: Home/Bank, diamonds")]
    public static Task<BankPage> Cash() => Over(LandPage.Look(5.4f, 4.6f, 11), new BankPage(isCash: true));

    [Template("Gallery/Screens: Home/Bank, coins")]
    public static Task<BankPage> Money() => Over(LandPage.Look(5.4f, 4.6f, 11), new BankPage(isCash: false));

    void FillCash()
    {
        Put(new Counter("cash", 186) { Text = "128" }, Anchor.TopRight, -122, -12);
        AddOffer(0, "Harvest bundle", "jeff", "48:10", "$4.99", ("cash", "500"), ("goldenFeed", "5"), ("plank", "10"), ("brick", "10"));
        (string Amount, string Price)[] packages = [("40", "$0.99"), ("130", "$2.99"), ("230", "$4.99"), ("500", "$9.99"), ("1,100", "$19.99"), ("3,000", "$49.99")];
        // The offer is 1.25 cards wide, so the packages start at column 1.28. Index 4 gives column
        // 1.28 + 1 = 2.28 in row 1. The index also chooses the pile, so Piles needs an entry for
        // each package.
        for (int i = 0; i < packages.Length; i++)
            AddPackage(1.28f + i % 3, i / 3, i, packages[i].Amount, packages[i].Price);
    }

    void FillMoney()
    {
        Put(new Counter("money") { Text = "24,350" }, Anchor.TopRight, -122, -12);
        AddOffer(0, "Town builder", "william", "1d 6h", "$2.99", ("money", "9,000"), ("glass", "8"), ("brick", "8"), ("plank", "8"));
        AddOffer(1, "Big harvest", "lisa", "3d", "$9.99", ("money", "40,000"), ("goldenFeed", "9"), ("richFeed", "20"), ("silverCompass", "3"));
        (string Amount, string Price)[] packages = [("2,000", "$0.99"), ("6,500", "$2.99"), ("11,500", "$4.99")];
        // Two offers take 2.56 columns, and the cards shrink to .86 in width and step. Three
        // packages fill columns 2.56 and 3.42 in row 0, then 2.56 in row 1.
        for (int i = 0; i < packages.Length; i++)
            AddPackage(2.28f + .28f + i % 2 * .86f, i / 2, i, packages[i].Amount, packages[i].Price, .86f);
        // Takes the place that the three packages leave free, column 3.42 in row 1. A fourth
        // package would lie under it.
        var more = Put(_window.Content, Shape(new PlateShape(Palette.Butter, 26) { Line = (Palette.Crust, 4), IsDashed = true }), Anchor.TopLeft, Left(2.56f + .86f), -Top(1), CardWidth * .86f - 4, CardHeight);
        Put(more, Icons.Image("moneyChest", 150), Anchor.Center, 0, 62);
        Put(more, new BlockButton(Tone.Sky, "More", 22) { FontSize = 34 }, Anchor.FillBottom, 0, 21, -40, 78);
    }

    /// <summary>
    /// Only the width follows wide; the height stays, so that rows keep their distance.
    /// </summary>
    void AddPackage(float column, int row, int size, string amount, string price, float wide = 1)
    {
        var card = Put(_window.Content, Shape(new BlockShape(Palette.Card, 26, 7)), Anchor.TopLeft, Left(column), -Top(row), CardWidth * wide, CardHeight);
        Put(card, new ShapeImage { Shape = new PlateShape(_coin == "cash" ? Color.Hex(0xEFE4FA) : Color.Hex(0xFFF0C9), 98) }, Anchor.Center, 0, 74, 196, 196);
        AddPile(card, size);
        var text = Lettering.Outlined(amount, 46, _coin == "cash" ? Tone.Plum.Ink : Tone.Honey.Ink);
        Put(card, text, Middle(Anchor.Bottom), 0, 134);
        Put(card, new BlockButton(Tone.Honey, price, 22) { FontSize = 36 }, Anchor.FillBottom, 0, 21, -40, 78);
    }

    void AddPile(UIComponent card, int size)
    {
        // Parts are put in the order of the list, so later ones cover earlier ones: coins between
        // Chest and ChestFront seem to lie in the chest. An empty name gives the coin itself,
        // while Sack after cash gives cashSack.
        foreach (var (icon, x, y, side, turn) in Piles[size])
        {
            var part = Put(card, Icons.Image(_coin + icon, side), Anchor.Center, x, y + 84);
            part.Object.Angles = new(0, 0, turn);
        }
    }

    void AddOffer(int column, string title, string person, string time, string price, params ReadOnlySpan<(string Icon, string Amount)> content)
    {
        // As high as two rows of packages with their gap: 2 * 368 + 22 = 758, so its lower edge
        // meets that of row 1.
        const float width = CardWidth * 1.25f, height = 2 * CardHeight + Gap;
        var card = Put(_window.Content, Shape(new BlockShape(Palette.Card, 30, 8) { Ring = Tone.Honey.Face }), Anchor.TopLeft, Left(column * 1.28f), -Top(0), width, height);
        // The mask keeps the rays, which are 900 in size, and the person within the 300 of the
        // stage.
        var stage = Put(card, new Panel { With = [new ShapeImage { Shape = new PlateShape(Color.Hex(0xFFD36B), 26) }, new Mask()] }, Anchor.FillTop, 0, 0, 0, 300);
        Put(stage, Rays(Color.Hex(0xFFF6D8, .75f), 900), Anchor.Center, 0, -10);
        Put(stage, Icons.Image(person, 330), Anchor.Bottom, 0, -50);
        Put(card, new Ribbon(title, Tone.Berry, 38, 340), Middle(Anchor.Top), 0, -300);
        Put(card, new Pill(40, new TimeLabel(time, Palette.Cocoa)), Anchor.TopRight, -14, -14);
        for (int i = 0; i < content.Length; i++)
        {
            var (icon, amount) = content[i];
            bool isFirst = i == 0;
            // The first good gets a broad field of its own; the others share the line below, 126
            // wide and 134 apart. Three of them end at 418 of the card's 445, so there is room for
            // four goods in all.
            var good = Put(card, Shape(new WellShape(Palette.Butter, Palette.Biscuit, 20)), Anchor.TopLeft, isFirst ? 24 : 24 + (i - 1) * 134, isFirst ? -362 : -500, isFirst ? width - 48 : 126, 128);
            var picture = Put(good, Icons.Image(icon, isFirst ? 128 : 92), Anchor.Center, isFirst ? -86 : 0, isFirst ? 2 : 12);
            if (isFirst)
                Put(good, Lettering.Plain(amount, 52), Anchor.Left, width / 2 - 48, 0);
            else
                Put(good, Lettering.Plain(amount, 28), Anchor.Bottom, 0, 4);
            picture.TakesPointers = false;
        }
        Put(card, new BlockButton(Tone.Honey, price, 26) { FontSize = 46 }, Anchor.FillBottom, 0, 26, -48, 92);
    }

    static float Left(float column) => 24 + column * (CardWidth + Gap);

    /// <summary>
    /// Counted downwards from the top; callers negate it, because y grows upwards.
    /// </summary>
    static float Top(int row) => 4 + row * (CardHeight + Gap);
}
