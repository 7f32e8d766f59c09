/*
 * Shows two small windows side by side over the land of the camp: one with the things still
 * missing, one with three cards that explain travelling. Create awaits the land and the figure
 * first, because AddMissing needs a loaded sprite, and then adds the windows. Both share the same
 * top and height, while their left edges and widths are chosen so that they don't overlap.
 */
namespace Corvane.Gallery;

/// <summary>The small windows of an expedition: what is still to find, and how travelling works. Each comes alone.</summary>
public sealed class TravelPopupsPage : UpriverPage
{
    /// <summary>
    /// The narrow window reaches from 40 to 740 and the wide one from 786 to 1866, which leaves a
    /// gap of 46. A change of either width has to keep them apart.
    /// </summary>
    const float Top = 190, Height = 780, Narrow = 700, Wide = 1080;

    [Template("Gallery/Screens: Travels/Travel popups")]
    public static async Task<TravelPopupsPage> Create()
    {
        var page = new TravelPopupsPage();
        await page.AddCamp();
        // The veil comes before the windows, so that it lies over the land and not over them.
        page.Veil(.59f);
        page.AddMissing(await LoadFigure("ted"));
        page.AddTip();
        return page;
    }

    /// <summary>It can't be bought: only the amounts that are missing are shown.</summary>
    void AddMissing(Sprite ted)
    {
        const float inner = Narrow - 28;
        var paper = AddPopup("Still to find", 40, Top, Narrow, Height);
        paper.Add(new Figure(ted, 420).OnFoot(160, 528));
        paper.Add(Bubble.Speech("There is more along the river.", 270, 32).At(318, 96));
        // Each need is 146 wide and the next starts 166 further on, a gap of 20: they stand at 330
        // and 496. A third would end at 808, beyond the window's width of 700.
        float x = 330;
        foreach (var (icon, missing) in ((string, int)[])[("driftwood", 3), ("rope", 1)])
        {
            var need = new Need(icon, 146);
            need.ShowMissing(missing);
            paper.Add(need.At(x, 344, 146, 146));
            x += 166;
        }
        paper.Add(new BlockButton(Tone.Leaf, "Search on", 28) { FontSize = 44 }.At(86, 594, inner - 172, 116));
    }

    void AddTip()
    {
        var paper = AddPopup("On the way", 786, Top, Wide, Height);
        string[] words = ["Clearing the way costs energy.", "What you find mends bridges and lights lamps.", "Lunch brings energy. So does waiting."];
        const float width = 326;
        for (int i = 0; i < words.Length; i++)
        {
            // The cards start at 20, 363 and 706, and the last ends at 1032 of 1080. A fourth
            // sentence would need narrower cards.
            float x = 20 + i * (width + 17);
            var card = Shape(new BlockShape(Palette.Card, 30, 7));
            card.Add(Lettering.Sentence(words[i], 31).Centred(1.25f).At(18, 410, width - 36, 200));
            paper.Add(card.At(x, 84, width, 634), new Badge($"{i + 1}", Tone.Sky, 30).Around(x + 22, 92));
            AddPicture(card, i, width / 2);
        }
    }

    /// <summary>
    /// The step is the index of the sentence in AddTip, so the branches have to keep the order of
    /// the sentences. Places are relative to the card, whose middle is 326 / 2 = 163.
    /// </summary>
    static void AddPicture(Panel card, int step, float middle)
    {
        if (step == 0)
        {
            card.Add(Icons.Image("bramble", 260).Around(middle, 264), new Bubble(new Amount("expeditionEnergy", "4", 40)) { Padding = new(20, 12), TailLength = 24 }.Over(middle, 160));
            card.Add(Icons.Image("axe", 130).Around(middle + 96, 330));
        }
        else if (step == 1)
        {
            card.Add(Icons.Image("driftwood", 126).Around(middle - 72, 108), Icons.Image("rope", 126).Around(middle + 64, 108));
            card.Add(new Glyph("down", 50) { Color = Palette.Mocha }.Around(middle, 198, 50, 50), Icons.Image("beaconLit", 230).Around(middle, 310));
        }
        else
        {
            var plate = Shape(new PlateShape(Palette.White, 106) { HasShadow = true, Line = (Palette.Biscuit, 4) });
            plate.Add(Icons.Image("sandwich", 160).Around(106, 100));
            card.Add(plate.Around(middle, 168, 212, 212), new Pill(52, new Amount("expeditionEnergy", "+20", 32)).Around(middle, 268));
            card.Add(new Pill(48, new TimeLabel("+1  4:00", Palette.Cocoa, 30)) { Color = Palette.Butter }.Around(middle, 348));
        }
    }
}
