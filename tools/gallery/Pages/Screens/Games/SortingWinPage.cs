/*
 * Shows the end of a won round: shade and confetti over the town, a truck, a figure, and a panel
 * with goals, score and bonus. The constructor builds the flat parts; Create then waits for the
 * two models, which are set up through the page that Over returns. Goals, score and bonus are
 * fixed here, not worked out from a round.
 */
namespace Corvane.Gallery;

/// <summary>After a won round the truck drives into the town, and the moves that are left count too.</summary>
public sealed class SortingWinPage : SortingPage
{
    SortingWinPage()
    {
        Screen.Add(new Shade());
        Screen.AddConfetti(new(30, 20, 1130, 560), 46, 3);
        AddScore();
    }

    [Template("Gallery/Screens: Games/Sorting win")]
    public static async Task<SortingWinPage> Create()
    {
        var page = await Over(LandPage.Look(-8.3f, -2.3f, 6.6f, 0, 0, ("schoolBus", ""), ("miniCar2", ""), ("miniCar1", ""), ("loveCitySign", "")), new SortingWinPage());
        await page.Stand("sortingTruck", 800, 590, 1.4f, -90);
        await page.Stand("avani", 440, 880, 2, -20, movement: "joy", moment: .45f);
        return page;
    }

    void AddScore()
    {
        var panel = new WoodPanel(48).At(1200, 150, 640, 820);
        Screen.Add(panel, new Ribbon("All sorted!", Tone.Leaf, 62, 520).Around(1520, 156));
        var paper = panel.Content;
        string[] goals = ["tin", "oldNews", "bandedBox", "pumpkin"];
        // Goals stand 122 apart, and each check sits 33 to the right of and 36 above the middle of
        // its goal.
        for (int i = 0; i < goals.Length; i++)
            paper.Add(Icons.Image(goals[i], 96).Around(123 + i * 122, 158), Badge.Check(17).Around(156 + i * 122, 122));
        paper.Add(Icons.Image("trophy", 150).Around(120, 330), Lettering.Outlined("1,240", 104, Tone.Honey.Ink, outline: .15f).Around(350, 330), new Badge("×2", Tone.Honey, 42).Around(532, 270));
        var bonus = Shape(WellShape.Butter with { Radius = 30 }).At(40, 446, 532, 140);
        // The pictures are 92 wide but only 62 apart, so each covers 30 of the one before.
        for (int i = 0; i < 5; i++)
            bonus.Add(Icons.Image("tea", 92).Around(58 + i * 62, 66));
        bonus.Add(Lettering.Plain("+250", 52).Around(440, 70));
        paper.Add(bonus, new BlockButton(Tone.Leaf, "Continue", 30) { FontSize = 46 }.At(96, 634, 420, 118));
    }
}
