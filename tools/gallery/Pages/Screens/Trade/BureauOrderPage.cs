/*
 * Lays out an architect, a drawing, a column of order marks and the current order with its needs
 * and rewards over a veiled land. Create waits for the architect's sprite first, since the
 * constructor needs it to make the figure. Places are given in screen units from the top left,
 * with At for a corner and Around for a centre. The pier is added last and covers the lower edge,
 * the figure's feet included.
 */
namespace Corvane.Gallery;

/// <summary>The architect's desk: each order that is filled gives the drawing more ink, and the last one opens the chest.</summary>
public sealed class BureauOrderPage : ScreenPage
{
    const float SheetTop = 156, SheetHeight = 730, BarTop = 330, BarBottom = 872;

    BureauOrderPage(Sprite architect)
    {
        Veil();
        AddTitle("Bureau Desk");
        Screen.Add(new Figure(architect, 900).OnFoot(222, 1250));
        var sheet = new ShapeImage { Shape = new BlueprintShape("songClock", .5f) }.Around(780, SheetTop + SheetHeight / 2, 640, SheetHeight);
        sheet.Object.Angles = new(0, 0, 1.5f);
        Screen.Add(sheet);
        AddSeries(1196);
        AddOrder();
        Screen.Add(new ShapeImage { Shape = new PierShape(44), Rect = { Anchor = Anchor.FillBottom, Size = new(0, 120) } });
    }

    [Template("Gallery/Screens: Trade/Bureau order")]
    public static async Task<BureauOrderPage> Create() => await Over(LandPage.Look(-18, -10, 12), new BureauOrderPage(await LoadFigure("william")));

    /// <summary>Orders done and to do, from below, with the chest at the end.</summary>
    void AddSeries(float middle)
    {
        // The chest is the fourth step, so the loop draws three badges, two of them with a check.
        // The bar's value is set by hand: .37 of its 542 is about 200, which ends level with the
        // second badge. Change it together with done.
        const int count = 4, done = 2;
        Screen.Add(new Bar(Tone.Honey, 36, isVertical: true) { Value = .37f }.At(middle - 18, BarTop, 36, BarBottom - BarTop));
        for (int i = 1; i < count; i++)
        {
            // Counts up from the bar's lower end: 842, then about 671 and 501. A fourth step would
            // come to 330, exactly the top of the bar, where the chest takes its place.
            float y = BarBottom - 30 - (i - 1) * (BarBottom - BarTop - 30) / (count - 1);
            Screen.Add((i <= done ? Badge.Check(30) : new Badge($"{i}", Tone.Honey, 30)).Around(middle, y));
        }
        Screen.Add(Icons.Image("silverCompass", 112).Around(middle - 38, BarTop - 150), Icons.Image("goldCompass", 112).Around(middle + 38, BarTop - 146));
        Screen.Add(Icons.Image("bureauCycleChest", 176).Around(middle, BarTop - 62));
    }

    void AddOrder()
    {
        var needs = Needs(160, 26, ("cloth", 3, 2), ("honey", 5, 3), ("lavender", 8, 6));
        var rewards = new Panel
        {
            With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 28 } }, new Row { Gap = 50, Align = new(.5f) }],
            Children = [new Amount("money", "386", 42), new Amount("exp", "64", 42)],
        };
        var words = Lettering.Sentence("A clock that sings! It only needs... where was I?", 30);
        var card = Shape(new BlockShape(Palette.Card, 36, 9)).At(1288, 150, 592, 760);
        // The children are placed from the card's own corner. Its width is 592, so 296 is the
        // middle, and 36 + 520 leaves the same margin of 36 on the right.
        card.Add(
            new TimeLabel("5:20:14", Palette.Mocha, 30).Around(296, 42),
            words.At(40, 76, 512, 84),
            needs.Around(296, 288),
            rewards.At(36, 424, 520, 122),
            new BlockButton(Tone.Leaf, "Hand over", 30) { FontSize = 44 }.At(36, 590, 520, 120));
        Screen.Add(card);
    }
}
