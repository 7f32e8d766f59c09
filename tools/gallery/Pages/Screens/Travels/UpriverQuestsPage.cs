/*
 * Draws a logbook window with a small river map on top and the open quest below it, between the
 * edges of two paler pages. The constructor adds the map, then the neighbours, then the open page,
 * which overlaps both neighbours. Create loads the land and the figure afterwards and puts the
 * figure on the free left part of the open page. Progress is fixed: the map and the steps of the
 * quest hold their own sample values.
 */
namespace Corvane.Gallery;

/// <summary>What is to be done upriver: pages of a logbook, one for each quest, below the map.</summary>
public sealed class UpriverQuestsPage : UpriverPage
{
    const float PageWidth = 1090, PageHeight = 480;

    readonly StallWindow _window = new("Logbook", StallWindow.Travel);
    /// <summary>
    /// The fraction .583 is used again for the boat in AddMap, and the size for placing the map.
    /// Each pair has to stay equal, or the boat and the lanterns leave the drawn river.
    /// </summary>
    readonly RiverMapShape _map = (RiverMapShape)new RiverMapShape(.583f).For(new(1560, 208));

    UpriverQuestsPage()
    {
        Veil();
        AddPurse();
        Put(_window, Anchor.Center, 0, -66);
        AddMap();
        AddNeighbour(-1, "camp");
        AddNeighbour(1, "beacon");
        AddQuest();
    }

    [Template("Gallery/Screens: Travels/Upriver quests")]
    public static async Task<UpriverQuestsPage> Create()
    {
        var page = new UpriverQuestsPage();
        await page.AddCamp();
        // The open page starts at 816 - 1090 / 2 = 271 and its texts 384 further right, at 655.
        // The figure at 446 stands in the space between.
        page._window.Content.Add(new Figure(await LoadFigure("jeff"), 404).OnFoot(446, 716));
        return page;
    }

    void AddMap()
    {
        var map = Shape(_map);
        for (int i = 1; i <= 6; i++)
        {
            var foot = _map.At(i / 6f);
            // Lantern 3 stands at 3 / 6 = .5, behind the boat at .583, and lantern 4 at .667,
            // ahead of it. So the first three are lit and checked. The sixth is lit too, but still
            // has its chest.
            map.Add(Icons.Image(i <= 3 || i == 6 ? "beaconLit" : "beacon", i == 6 ? 150 : 116).Around(foot.X, foot.Y - (i == 6 ? 62 : 46)));
            if (i > 3)
                map.Add(Icons.Image(i == 6 ? "harvestChest" : "gift", i == 6 ? 92 : 68).Around(foot.X + (i == 6 ? -62 : 44), foot.Y - 6));
            else
                map.Add(Badge.Check(17).Around(foot.X + 34, foot.Y - 84));
        }
        var here = _map.At(.583f);
        map.Add(Icons.Image("boat", 92).Around(here.X, here.Y));
        _window.Content.Add(map.At(36, 22, 1560, 208));
    }

    /// <summary>Pages beside the open one are smaller and pale.</summary>
    void AddNeighbour(int side, string about)
    {
        const float width = PageWidth * .8f, height = PageHeight * .8f;
        var page = Shape(new BlockShape(Palette.Card with { Face = Palette.Butter }, 30, 8));
        // The side is -1 for left and 1 for right. The pages are 872 wide around 444 and 1188, and
        // the open page covers 271 to 1361. That leaves strips from 8 to 271 and from 1361 to
        // 1624, where the picture and the button are placed, around 148 and 1484.
        float x = 816 + side * 372;
        var picture = Icons.Image(about, 190);
        picture.Color = Color.White.Fade(.5f);
        _window.Content.Add(page.Around(x, 506, width, height), picture.Around(816 + side * 668, 400));
        _window.Content.Add(new RoundButton(Tone.Sky, side < 0 ? "chevronLeft" : "chevronRight", 40).Around(816 + side * 668, 580));
    }

    void AddQuest()
    {
        var page = Shape(new BlockShape(Palette.Card, 34, 9));
        page.Add(Lettering.Plain("Across the river", 42).At(384, 24));
        (string Icon, string Text, string Count, bool IsDone)[] steps = [("axe", "Clear the log", "1/1", true), ("driftwood", "Find driftwood", "5/8", false), ("brokenBridge", "Mend the bridge", "0/1", false)];
        for (int i = 0; i < steps.Length; i++)
        {
            var (icon, text, count, isDone) = steps[i];
            var row = Shape(new WellShape(isDone ? Color.Hex(0xEAF3CF) : Palette.Butter, Palette.Biscuit, 24));
            row.Add(Icons.Image(icon, 82).Around(52, 42), Lettering.Plain(text, 31, isDone ? Tone.Leaf.Ink : null).At(106, 20));
            if (isDone)
                row.Add(Badge.Check(24).Around(612, 42));
            else
                row.Add(Lettering.Plain(count, 31).Around(478, 43), new BlockButton(Tone.Sky, "Show", 20) { FontSize = 30 }.At(532, 8, 130, 68));
            // Rows are 84 high with gaps of 12. The third ends at 368, just above the reward at
            // 388, so a fourth would run into it.
            page.Add(row.At(384, 92 + i * 96, 674, 84));
        }
        var reward = new Panel { With = [new Row { Gap = 34, Align = new(.5f) }] };
        foreach (var (icon, amount) in new[] { ("footprints", "+40"), ("expeditionEnergy", "+10"), ("money", "+450"), ("exp", "+60") })
            reward.Add(new Amount(icon, amount, 34));
        page.Add(reward.At(384, 388, 674, 66));
        _window.Content.Add(page.Around(816, 506, PageWidth, PageHeight));
    }
}
