/*
 * Shows three numbered steps that explain the daily rewards, beside a figure and the reward tower.
 * Create loads the figure before it calls the constructor, which cannot wait, and lays the page
 * over a view of the land. The constructor adds its parts from back to front. AddSteps makes one
 * row for each sentence, and AddPicture fills the left of the row by its number.
 */
namespace Corvane.Gallery;

/// <summary>How the rewards of a day work, in the order in which they happen. Whoever numbers everything explains it.</summary>
public sealed class SortingTipPage : SortingPage
{
    const float Left = 470, Row = 208;

    SortingTipPage(Sprite meylin)
    {
        Veil();
        Screen.Add(new TitleBoard("Sorting Yard", 48, 340).At(32, 22));
        // Added after the title board, so it lies over it, and before the tower and the popup,
        // which lie above the dimming.
        Screen.Add(new Picture { Color = Palette.Dim.Fade(.59f), Rect = { Anchor = Anchor.Fill, Margins = 0 } });
        // The tower that it is about stays bright.
        Screen.Add(Today().At(1320, 176, 540, 856));
        var paper = AddPopup("Every day", 56, 176, 1220, 830);
        paper.Add(new Figure(meylin, 660).OnFoot(232, 770));
        AddSteps(paper);
    }

    [Template("Gallery/Screens: Games/Sorting tip")]
    public static async Task<SortingTipPage> Create() => await Over(LandPage.Look(-7.5f, -3, 11), new SortingTipPage(await LoadFigure("meylin")));

    static void AddSteps(Panel paper)
    {
        string[] words = ["Every round you win is one more crate.", "At each shelf there is a reward. Rubies buy decorations.", "Tomorrow it starts again. So do I."];
        for (int i = 0; i < words.Length; i++)
        {
            var row = Shape(new BlockShape(Palette.Card, 30, 7));
            row.Add(Lettering.Sentence(words[i], 32).At(316, 0, 370, Row - 20));
            // The label is looked up from the row, so the sentence has to be added first.
            row.Object.GetBelow<Label>()!.Align = new(0, .5f);
            // Rows start at 84, 308 and 532: each is 208 high with 16 between. The number comes
            // after its row and so lies over its left edge.
            paper.Add(row.At(Left, 84 + i * (Row + 16), 694, Row), new Badge($"{i + 1}", Tone.Sky, 30).Around(Left + 4, 110 + i * (Row + 16)));
            AddPicture(row, i);
        }
    }

    static void AddPicture(Panel row, int step)
    {
        if (step == 0)
        {
            AddCrate(row, 176, 142);
            // Stands 56 higher than the first; a crate is 62 high, so it covers 6 of the lower
            // one.
            AddCrate(row, 160, 86);
            row.Add(Badge.Check(24).Around(258, 52));
        }
        else if (step == 1)
        {
            row.Add(new ShapeImage { Shape = new BlockShape(Palette.Wood, 8, 7) }.At(42, 148, 250, 24));
            row.Add(Icons.Image("plankCrate", 124).Around(100, 96), Icons.Image("ruby", 124).Around(226, 98));
        }
        else
        {
            foreach (float y in (float[])[142, 82])
                row.Add(Shape(new PlateShape(Palette.Butter, 12) { Line = (Palette.Crust, 4), IsDashed = true }).Around(178, y, 170, 54));
            row.Add(Icons.Image("time", 112).Around(88, 90));
        }
    }

    static void AddCrate(Panel row, float x, float y) => row.Add(new ShapeImage { Shape = new CrateShape(CrateShape.Layer.Front) }.Around(x, y, 170, 62));
}
