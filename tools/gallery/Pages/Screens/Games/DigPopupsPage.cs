/*
 * Lays three windows over a veiled meadow: offers of shovels, the end of a dig and a short guide.
 * The constructor shows the river, then the veil, then the windows; AddPopup gives back the paper
 * of each, and a static method fills it. Create loads the figure before that, since the
 * constructor can't wait, and stands the trees afterwards.
 */
namespace Corvane.Gallery;

/// <summary>The small windows around a dig: where shovels come from, how it works, and what is left when it is over. Each comes alone.</summary>
public sealed class DigPopupsPage : RiverPage
{
    /// <summary>
    /// These are widths, not positions. The left windows run from 36 to 1196 and the right one from
    /// 1240 to 1880. The two at the left end at 690 + 356 = 1046, level with the right one at 104 +
    /// 942.
    /// </summary>
    const float Left = 1160, Right = 640;

    DigPopupsPage(Sprite ray)
    {
        ShowRiver(1250, 1500);
        Veil(.59f);
        AddShovels(AddPopup("Shovels", 36, 104, Left, 500, 42));
        AddEnd(AddPopup("The dig is over", 36, 690, Left, 356, 42), ray);
        AddTip(AddPopup("How to dig", 1240, 104, Right, 942, 42));
    }

    [Template("Gallery/Screens: Games/Dig popups")]
    public static async Task<DigPopupsPage> Create()
    {
        var page = new DigPopupsPage(await LoadFigure("ray"));
        foreach (var (model, x, y) in ((string, float, float)[])[("fruitTree1", 80, 235), ("fruitTree2", 1290, 240), ("bush", 60, 1010), ("oak1", 1890, 180)])
            await page.Stand(model, x, y);
        return page;
    }

    /// <summary>They stand in the ground, as many as one gets.</summary>
    static void AddShovels(Panel paper)
    {
        // Each offer has a quarter of the width between margins of 20: a step is (1132 - 40) / 4 =
        // 273, and the first middle is at 156.5. The 4 must match the number of offers.
        const float inner = Left - 28, ground = 250, side = 46, step = (inner - 40) / 4;
        (int Count, BlockButton Button)[] offers =
        [
            (5, new BlockButton(Tone.Plum) { Icon = "cash", Price = "8" }), (12, new BlockButton(Tone.Plum) { Icon = "cash", Price = "18" }),
            (2, new BlockButton(Tone.Leaf, "Watch") { Icon = "video" }), (3, new BlockButton(Tone.Leaf, "Take")),
        ];
        // All shovels come first, then the ground, then pills and buttons in a second loop. In a
        // single loop the ground would not cover the blades of every offer.
        for (int i = 0; i < offers.Length; i++)
            for (int shovel = 0; shovel < offers[i].Count; shovel++)
            {
                // At most six stand side by side; further ones form a row in front, 16 to the
                // right and 18 lower. Of the twelve, shovel 7 is second in the front row: (1 -
                // 2.5) * 38 + 16 = -41 from the middle of its offer.
                int inRow = Math.Min(offers[i].Count, 6);
                var picture = Icons.Image("shovel", 190);
                // The remainder gives 0, 1 or 2, so the angles are 40, 45 or 50. In the first
                // offer they begin 40, 50, 45, which looks stuck in by hand but is the same each
                // time.
                picture.Object.Angles = new(0, 0, 45 + (shovel * 5 + i) % 3 * 5 - 5);
                paper.Add(picture.Around(20 + (i + .5f) * step + (shovel % inRow - (inRow - 1) / 2f) * 38 + shovel / inRow * 16, ground - 62 + shovel / inRow * 18));
            }
        // 24 cells of 46 make 1104, which leaves 14 at both sides of the 1132. The turf overlaps
        // the earth by 12, so no gap shows between them.
        paper.Add(new ShapeImage { Shape = PieceShape.Of(PieceShape.Material.Earth, new string('#', 24), side) with { Gap = 0, Radius = 14 } }.At(14, ground + 26, 24 * side, side), Turf(24, side).At(14, ground - 8, 24 * side, side));
        for (int i = 0; i < offers.Length; i++)
        {
            var (count, button) = offers[i];
            float x = 20 + (i + .5f) * step;
            button.FontSize = 38;
            paper.Add(new Pill(52, Lettering.Plain($"+{count}", 36)).Around(x, ground + 44), button.Around(x, ground + 140, step - 36, 92));
        }
    }

    /// <summary>What is left over turns into coins while one looks.</summary>
    static void AddEnd(Panel paper, Sprite ray)
    {
        const float inner = Left - 28;
        paper.Add(new Figure(ray, 300).OnFoot(136, 322));
        var words = Bubble.Speech("Two keys, no doors. Coins fit everywhere.", 290, 30);
        paper.Add(words.At(276, 96));
        var change = Shape(WellShape.Butter with { Radius = 30 });
        change.Add(Icons.Image("rustyKey", 124).Around(76, 66), Lettering.Plain("2", 48).Around(146, 70), new Glyph("next", 56) { Color = Palette.Mocha }.Around(212, 68, 56, 56), Icons.Image("money", 124).Around(298, 66), Lettering.Plain("40", 48).Around(388, 70));
        // Both start at 1132 - 464 = 668 and are 436 wide, so they share their edges and keep 28
        // free at the right.
        paper.Add(change.At(inner - 464, 62, 436, 136), new BlockButton(Tone.Leaf, "Collect", 28) { FontSize = 40 }.At(inner - 464, 212, 436, 96));
    }

    static void AddTip(Panel paper)
    {
        string[] words = ["Dig anywhere. Every place hides something.", "Three keys open what lies below.", "Three free shovels every three hours."];
        for (int i = 0; i < words.Length; i++)
        {
            // The rows start at 70, 346 and 622, with 18 between them. The index also picks the
            // picture below; a fourth sentence would get the clock and shovels of the last branch.
            float y = 70 + i * 276;
            var row = Shape(new BlockShape(Palette.Card, 30, 7));
            paper.Add(row.At(28, y, Right - 84, 258), new Badge($"{i + 1}", Tone.Sky, 28).Around(34, y + 20));
            row.Add(Lettering.Sentence(words[i], 30).Centred().At(20, 162, Right - 124, 84));
            float middle = (Right - 84) / 2;
            if (i == 0)
            {
                row.Add(new ShapeImage { Shape = PieceShape.Of(PieceShape.Material.Earth, "####", 80) with { Gap = -4 } }.Around(middle, 90, 320, 80));
                // It has the same size and place as the earth strip, so the cells match: the outer
                // two are covered and the middle two look dug. The key lies at middle - 40, the
                // centre of the left hole.
                row.Add(new ShapeImage { Shape = PieceShape.Of(PieceShape.Material.Grass, "#..#", 80) }.Around(middle, 90, 320, 80));
                row.Add(Icons.Image("rustyKey", 92).Around(middle - 40, 88), Icons.Image("shovel", 130).Around(middle + 66, 56));
            }
            else if (i == 1)
            {
                for (int key = 0; key < 3; key++)
                    row.Add(Icons.Image("rustyKey", 92).Around(92 + key * 66, 82));
                row.Add(new Glyph("next", 50) { Color = Palette.Mocha }.Around(308, 80, 50, 50), Icons.Image("buriedWhale", 176).Around(430, 74));
            }
            else
            {
                row.Add(Icons.Image("time", 124).Around(middle - 130, 84));
                for (int shovel = 0; shovel < 3; shovel++)
                    row.Add(Icons.Image("shovel", 130).Around(middle + 10 + shovel * 62, 84));
            }
        }
    }
}
