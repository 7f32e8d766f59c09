/*
 * Builds the harbour screen from fixed sample values. The private constructor fills the flat
 * Screen layer: shade and pier first, then the top row and three groups whose middles are passed
 * in (336, 985 and 1622). Create lays that page over a land view and stands a ship model above
 * each group. The ships' positions are separate literals, so a group and its ship have to be moved
 * together.
 */
namespace Corvane.Gallery;

/// <summary>Ships at the quay: one is being loaded, one has come back, and one is for hire.</summary>
public sealed class CargoPortPage : ScreenPage
{
    /// <summary>
    /// Deck is the upper edge of the pier, which is 1080 - 812 = 268 high. Floor is the line on
    /// which the crates stand: their y is Floor less their own height.
    /// </summary>
    const float Deck = 812, Floor = 934, CrateWidth = 136, Gap = 18;

    CargoPortPage()
    {
        Screen.Add(new Shade(), new ShapeImage { Shape = new PierShape(122), Rect = { Anchor = Anchor.FillBottom, Size = new(0, 1080 - Deck) } });
        AddTop();
        AddLoading(336);
        AddReturned(985);
        AddOffer(1622);
    }

    [Template("Gallery/Screens: Trade/Cargo port")]
    public static async Task<CargoPortPage> Create()
    {
        var page = await Over(LandPage.Look(-14.9f, 15.5f, 9.5f, 0, 0, ("ship1", "")), new CargoPortPage());
        await page.Stand("ship1", 350, 694, 1.8f, 45);
        await page.Stand("ship2", 1000, 694, 1.8f, 45);
        await page.Stand("ship3", 1622, 640, 1.2f, 45);
        return page;
    }

    void AddTop()
    {
        AddTitle("Harbour");
        Screen.Add(Face("eric", 0x9CD3EE, 74).At(34, 150));
        Screen.Add(Bubble.Speech("Two crates to go. The tags say what I bring back.", 350).At(206, 142));
    }

    void AddLoading(float middle)
    {
        (string Good, int Have, int Need, string Brings, int Amount)[] crates = [("cheese", 5, 5, "brick", 4), ("cabbage", 14, 9, "glass", 3), ("carrotJuice", 1, 3, "metal", 3), ("wool", 4, 4, "plank", 4)];
        // Centres the row: four crates take 4 * 154 - 18 = 598, as no gap follows the last, so the
        // first starts at 336 - 299 = 37.
        float x = middle - (crates.Length * (CrateWidth + Gap) - Gap) / 2;
        for (int i = 0; i < crates.Length; i++, x += CrateWidth + Gap)
        {
            var (good, have, need, brings, amount) = crates[i];
            var crate = new Crate(good, CrateWidth);
            crate.ShowNeed(have, need);
            // Closed by position, not by comparing the numbers: the first and last entries have
            // just what they need (5 of 5, 4 of 4). If the table changes, these indices and the
            // "Two crates" in the speech must follow.
            if (i is 0 or 3)
                crate.Close();
            crate.IsChosen = i == 1;
            Screen.Add(crate.At(x, Floor - crate.Rect.Size.Y, CrateWidth, crate.Rect.Size.Y), Tag(brings, amount, x));
            if (i == 1)
                AddLoad(x + CrateWidth / 2, Floor - crate.Rect.Size.Y - 44);
        }
    }

    /// <summary>What a tap on a crate offers.</summary>
    void AddLoad(float x, float y)
    {
        var load = new BlockButton(Tone.Leaf, "Load") { FontSize = 36, Rect = { Size = new(180, 76) } };
        var ticket = new BlockButton(Tone.Milk) { Icon = "cargoTicket", Price = "2", FontSize = 32, Rect = { Size = new(118, 76) } };
        var bubble = new Bubble(new Panel { With = [new Row { Gap = 14, Align = new(.5f) }], Children = [new Amount("exp", "+81", 32), load, ticket] }) { Padding = new(20, 13, 16, 13), TailLength = 26 };
        // The caller's y is 44 above the crate; adding the tail's 26 back brings the point to 18
        // above it.
        Screen.Add(bubble.Over(x, y + bubble.TailLength));
    }

    void AddReturned(float middle)
    {
        (string Good, int Amount)[] crates = [("plank", 4), ("metal", 3), ("brick", 4), ("silverCompass", 1)];
        float x = middle - (crates.Length * (CrateWidth + Gap) - Gap) / 2;
        for (int i = 0; i < crates.Length; i++, x += CrateWidth + Gap)
        {
            var crate = new Crate(crates[i].Good, CrateWidth);
            // The first crate is shown as emptied, so the 4 in its table entry has no effect.
            crate.ShowAmount(i == 0 ? 0 : crates[i].Amount);
            Screen.Add(crate.At(x, Floor - crate.Rect.Size.Y, CrateWidth, crate.Rect.Size.Y));
        }
        Screen.Add(Hint("Swipe to unload", 34).Around(middle, 1012));
    }

    void AddOffer(float middle)
    {
        var hire = new BlockButton(Tone.Leaf) { Icon = "money", Price = "4,500", FontSize = 38 };
        Screen.Add(Lettering.Outlined("One more ship", 34).Around(middle, 842), hire.Around(middle, 916, 320, 96));
    }

    /// <summary>
    /// Takes the crate's own x: 10 less on both sides keeps the tag centred below it.
    /// </summary>
    static Panel Tag(string icon, int amount, float x) => new Panel
    {
        With = [new ShapeImage { Shape = new TagShape(Palette.White) }, new Row { Gap = 4, Align = new(.5f), Padding = new(0, 12, 0, 0) }],
        Children = [Icons.Inline(icon, 58), Lettering.Plain($"{amount}", 28)],
    }.At(x + 10, Floor + 44, CrateWidth - 20, 72);
}
