/*
 * Shows the end of a race: the river with the landed plane, houses and a cheering crowd, under a
 * score board, a ribbon and a button. The constructor fills Screen with the flat parts, and Create
 * then lays the water and awaits the models one by one. The score is a literal that repeats the
 * one of the race page.
 */
namespace Corvane.Gallery;

/// <summary>After the race its flags hang over the landing place.</summary>
public sealed class PlaneRaceWinPage : RiverPage
{
    PlaneRaceWinPage()
    {
        Screen.Add(new Shade());
        // This row and the next mirror each other about x 960: the left one ends at -24 + 640 =
        // 616, and the right one begins at 1920 - 616 = 1304. Moving one means moving the other.
        Screen.Add(new ShapeImage { Shape = new BuntingShape(18, 0, .95f, .5f) { Length = 70 }, TakesPointers = false }.At(-24, 40, 640, 150));
        Screen.Add(new ShapeImage { Shape = new BuntingShape(19, .5f, .95f) { Length = 70 }, TakesPointers = false }.At(1304, 40, 640, 150));
        Screen.AddConfetti(new(120, 200, 1680, 480), 60);
        var score = Shape(new TitleBoardShape(190)).Around(960, 296, 520, 190);
        score.Add(Icons.Image("flag", 180).Around(126, 86), Lettering.Outlined("37", 124, Palette.Sign.Ink, Color.Hex(0xFFF3D6), .14f).Around(300, 92), new Badge("×2", Tone.Honey, 46).Around(478, 150));
        Screen.Add(score, new Ribbon("Safely home!", Tone.Sky, 66, 620).Around(960, 138));
        Screen.Add(new BlockButton(Tone.Leaf, "Continue", 30) { FontSize = 46 }.Around(960, 976, 420, 118));
    }

    [Template("Gallery/Screens: Games/Race win")]
    public static async Task<PlaneRaceWinPage> Create()
    {
        var page = new PlaneRaceWinPage();
        page.ShowRiver(330, 800);
        await page.Stand("hydroplane1", 960, 706, 2, -20);
        // The moment depends on x, so that the crowd does not cheer in step: x 150 leaves 3 after
        // division by 7 and gives .34 + .09 = .43, while x 400 leaves 1 and gives .37. The values
        // stay between .34 and .52.
        foreach (var (model, x, y, size, turn) in ((string, float, float, float, float)[])
            [
                ("kettleCafe3", 330, 190, 1, -45), ("lilyHouse3", 800, 180, 1, -45), ("bakery", 1230, 190, 1, -45), ("oceanHouse3", 1640, 180, 1, -45),
                ("oak1", 560, 230, 1, 0), ("oak2", 1020, 230, 1, 0), ("oak3", 1440, 230, 1, 0), ("lantern", 110, 300, 1, 0), ("lantern", 1830, 300, 1, 0),
                ("lisa", 150, 960, 2.6f, -60), ("sam", 400, 1010, 2.6f, -66), ("ray", 610, 930, 2.4f, -60),
                ("ocean", 1500, 1010, 2.9f, -20), ("zazoza", 1290, 1010, 2.1f, -10), ("lily", 1760, 960, 2.6f, -20),
            ])
            await page.Stand(model, x, y, size, turn, movement: "joy", moment: .34f + x % 7 * .03f);
        return page;
    }
}
