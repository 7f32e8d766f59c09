/*
 * Builds the upgrade popup of a factory: its model at the left, four towers of steps, and the
 * price of the chosen step below. The constructor lays all this out in the popup's content, with
 * an empty view for the model. Create puts the page over the land and only then gives that view
 * the function that builds the bakery. The chosen tower and the text and price in AddPrice are
 * separate literals that belong together.
 */
namespace Corvane.Gallery;

/// <summary>What a factory has learned: each step is one more block below its picture.</summary>
public sealed class UpgradesPage : ScreenPage
{
    const float Block = 62;

    /// <summary>
    /// Kept as a field because the constructor places it and Create fills it later.
    /// </summary>
    readonly UIPrefabView _factory = new();

    UpgradesPage()
    {
        Veil();
        AddPurse(-32);
        var popup = new Popup("Bakery", 1500, 840) { Closing = () => { }, Rect = { Position = new(0, -36) } };
        Screen.Add(popup);
        AddFactory(popup.Content);
        AddTower(popup.Content, 0, "exp", "+5%", 1, 3, "Level 5");
        AddTower(popup.Content, 1, "money", "0%", 0, 3, "+5%");
        AddTower(popup.Content, 2, "time", "-5%", 1, 3, "-5%", isChosen: true);
        AddTower(popup.Content, 3, "warehouse", "8", 1, 2, "Level 7");
        AddPrice(popup.Content);
    }

    [Template("Gallery/Screens: Trade/Upgrades")]
    public static async Task<UpgradesPage> Create()
    {
        var page = await Over(LandPage.Look(4, 3, 11), new UpgradesPage());
        page._factory.Set(() => App.Assets.BuildAsync("bakery"));
        return page;
    }

    void AddFactory(Panel paper)
    {
        paper.Add(new ShapeImage { Shape = new PlateShape(Color.Hex(0xDDEDB8), 224) }.Around(266, 420, 448, 448), _factory.Around(266, 404, 480, 480));
        paper.Add(Star(4, 150).Around(100, 190));
    }

    /// <summary>
    /// Blocks below steps are done, the one at steps shows next, and those above are dashed
    /// outlines. With steps equal to most there is no next block, and the text isn't shown.
    /// </summary>
    static void AddTower(Panel paper, int index, string icon, string value, int steps, int most, string next, bool isChosen = false)
    {
        const float width = 206, height = 454;
        // The text itself decides: "Level 7" makes a grey, locked block, while "+5%" makes a
        // bright one. A text for an open step must not begin with "Level".
        bool isLocked = next.StartsWith("Level", StringComparison.Ordinal);
        var card = new Panel
        {
            With = [new ShapeImage { Shape = new BlockShape(isChosen ? Palette.Card with { Lip = Tone.Leaf.Lip } : Palette.Card, 30, 8) { Ring = isChosen ? Tone.Leaf.Face : null } }],
        }.At(522 + index * (width + 18), isChosen ? 66 : 80, width, height);
        float floor = height - 30;
        for (int i = 0; i < most; i++)
        {
            // Counts up from the floor at 424 in steps of 68, so blocks 0, 1 and 2 begin at 356,
            // 288 and 220.
            float y = floor - (i + 1) * (Block + 6);
            if (i < steps)
                card.Add(new ShapeImage { Shape = new BlockShape(Tone.Leaf, 16, 8) { HasShadow = false } }.At(22, y, width - 44, Block), new Glyph("check", 34) { Drop = Tone.Leaf.Ink }.Around(width / 2, y + 27));
            else if (i == steps)
                card.Add(
                    new ShapeImage { Shape = isLocked ? new BlockShape(Tone.Off, 16, 8) { HasShadow = false } : new BlockShape(Tone.Honey, 16, 8) { HasShadow = false } }.At(22, y, width - 44, Block),
                    (isLocked ? Lettering.Plain(next, 26, Tone.Off.Ink) : Lettering.Outlined(next, 34, Tone.Honey.Ink)).Around(width / 2, y + 26));
            else
                card.Add(new ShapeImage { Shape = new PlateShape(Color.Clear, 16) { Line = (Palette.Biscuit, 4), IsDashed = true } }.At(22, y, width - 44, Block - 4));
        }
        // The picture and value rest on the topmost block: three steps put the picture's middle at
        // 158, two steps at 226.
        float top = floor - most * (Block + 6);
        card.Add(Icons.Image(icon, 132).Around(width / 2, top - 62), Lettering.Plain(value, 34).Around(width / 2, top - 148));
        paper.Add(card);
    }

    static void AddPrice(Panel paper)
    {
        // Goes with the chosen time tower: the -5% it has and the -5% of its next step make 10%.
        paper.Add(Lettering.Plain("Everything bakes 10% faster", 34).Around(956, 584));
        var money = new Need("money", 124);
        money.Show(true, "780");
        var paperNeed = new Need("paper", 124);
        paperNeed.Show(6, 2);
        paper.Add(money.Around(620, 692), paperNeed.Around(776, 692), new BlockButton(Tone.Leaf, "Upgrade", 30) { FontSize = 46 }.Around(1160, 692, 500, 116));
    }
}
