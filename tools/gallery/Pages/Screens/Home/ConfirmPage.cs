/*
 * Shows two popups that ask before something is paid: diamonds to finish a bread, and coins for a
 * plot of land. The constructor only adds the veil that both share; Spend and Buy lay the page
 * over the land and then put up their own popup. Buy also furnishes the plot in World, where the
 * page's models stand.
 */
namespace Corvane.Gallery;

/// <summary>Before diamonds are spent, and before something large is bought.</summary>
public sealed class ConfirmPage : ScreenPage
{
    ConfirmPage() => Veil(.5f);

    [Template("Gallery/Screens: Home/Spending diamonds")]
    public static async Task<ConfirmPage> Spend()
    {
        var page = await Over(LandPage.Look(5.4f, 4.6f, 11), new ConfirmPage());
        page.AskToSpend();
        return page;
    }

    [Template("Gallery/Screens: Home/Buying land")]
    public static async Task<ConfirmPage> Buy()
    {
        var page = await Over(LandPage.Look(12.5f, 18.5f, 11), new ConfirmPage());
        // The cells run from 10 to 15 and from 16 to 21, so their middle is 12.5, 18.5. The view,
        // the sign and the photo in AskToBuy use the same point and have to move with it.
        page.World.AddChild(GroundMarks.Cells(10, 16, 5, 5, Color.Hex(0xE4FF9A)));
        foreach (var (name, x, y) in new[] { ("sign", 12.5f, 18.5f), ("bush", 10.8f, 17), ("tallGrass", 13.8f, 16.8f), ("log", 11, 19.8f), ("meadowFlowers", 14.1f, 19.6f) })
            await page.Stand(name, new Vector2(x, y));
        // Comes after the models have been awaited, so the plot is complete when the popup with
        // its photo is made.
        page.AskToBuy();
        return page;
    }

    void AskToSpend()
    {
        Put(new Counter("cash", 186) { Text = "128", HasPlus = true }, Anchor.TopRight, -122, -32);
        // She runs the bakery, and looks over the edge of the board.
        Put(Icons.Image("lisa", 440), Anchor.Center, 0, 300);
        var popup = Put(new Popup("Finish now?", 860, 600) { Closing = () => { } }, Anchor.Center, 0, -110);
        var paper = popup.Content;
        var stage = Put(paper, Shape(WellShape.Butter with { Radius = 30 }), Anchor.Top, 0, -78, 730, 220);
        Put(stage, Icons.Image("bread", 200), Middle(Anchor.Left), 130, 4);
        Put(stage, Lettering.Plain("Bread", 42), Anchor.TopLeft, 262, -34);
        // Value and text are given apart, so they have to be changed together.
        Put(stage, new Bar(Tone.Honey, 52) { Value = .62f, Text = "1:52" }, Anchor.TopLeft, 258, -104, 430, 52);
        var ask = Put(paper, Lettering.Plain("Don't ask again", 28), Anchor.BottomLeft, 74, 186);
        ask.Align = new(0, .5f);
        Put(paper, new Switch(), Anchor.BottomRight, -74, 174);
        Put(paper, new BlockButton(Tone.Milk, "Wait", 30) { FontSize = 38 }, Anchor.BottomLeft, 56, 32, 240, 108);
        Put(paper, new BlockButton(Tone.Plum, "Finish", 30) { Glyph = "speedUp", Icon = "cash", Price = "4", FontSize = 44 }, Anchor.BottomRight, -56, 32, 460, 108);
    }

    void AskToBuy()
    {
        AddPurse(-32);
        var paper = Put(new Popup("New land", 1020, 740) { Closing = () => { } }, Anchor.Center, 0, -30).Content;
        // The plot itself, as it lies there.
        Put(paper, Photo(12.5f, 18.5f, 6.3f, 900, 380, 30), Anchor.Top, 0, -70);
        Put(paper, new Pill(52, new TimeLabel("2h", Palette.Cocoa, 30)), Anchor.TopRight, -78, -96);
        var needs = Put(paper, new Panel { With = [new Row { Gap = 26, Align = new(0, .5f) }] }, Anchor.BottomLeft, 60, 42, 420, 150);
        foreach (var (icon, have, need) in new[] { ("plank", 12, 10), ("brick", 9, 8) })
        {
            var good = new Need(icon, 140);
            // What the player has comes before what is needed: 12 planks for 10 and 9 bricks for
            // 8, so both needs are met.
            good.Show(have, need);
            // The row of the panel sets its children side by side, 26 apart, so they need no
            // anchor or place of their own.
            needs.Object.AddChild(good);
        }
        Put(paper, new BlockButton(Tone.Leaf, "Buy", 30) { Icon = "money", Price = "8,000", FontSize = 46 }, Anchor.BottomRight, -54, 44, 500, 116);
    }
}
