/*
 * Shows three windows side by side over a veiled view of the land, each filled by its own static
 * method on the paper that AddPopup gives back. Create loads the figure first, as the constructor
 * needs it for the first window. AddTea and AddLeave tell of the same round, so they share the
 * amounts and the ×2.
 */
namespace Corvane.Gallery;

/// <summary>What the puzzle's event asks during a round: go on, get a rake, leave. Each window comes alone.</summary>
public sealed class GreatSortPopupsPage : SortingPage
{
    /// <summary>
    /// Wide, Narrow and Last are the widths of the windows from left to right. They run from 34 to
    /// 724, 752 to 1292 and 1320 to 1886, with 28 between them; a change to one width moves the
    /// starts in the constructor too.
    /// </summary>
    const float Top = 146, Height = 886, Wide = 690, Narrow = 540, Last = 566;

    GreatSortPopupsPage(Sprite avani)
    {
        Veil(.59f);
        AddTea(AddPopup("One more cup?", 34, Top, Wide, Height, 42), avani);
        AddRake(AddPopup("Rake", 752, Top, Narrow, Height, 42));
        AddLeave(AddPopup("Leave the round?", 1320, Top, Last, Height, 42));
        Screen.Add(new Counter("cash", 186) { Text = "128", HasPlus = true }.At(1612, 12, 186, 64));
    }

    [Template("Gallery/Screens: Games/Great Sort popups")]
    public static async Task<GreatSortPopupsPage> Create() => await Over(LandPage.Look(-7.5f, -3, 11), new GreatSortPopupsPage(await LoadFigure("avani")));

    /// <summary>The cross was pressed once: now the player sees what would be lost, and can press it again.</summary>
    static void AddTea(Panel paper, Sprite avani)
    {
        const float inner = Wide - 28;
        paper.Add(new Figure(avani, 390).OnFoot(126, 486));
        paper.Add(Shape(new BlockShape(Palette.Wood, 20, 10)).At(250, 410, inner - 284, 36));
        // Five cups for the "+5" beside them. They are added after the board and reach a little
        // below its upper edge, so they seem to stand on it.
        for (int i = 0; i < 5; i++)
            paper.Add(Icons.Image("tea", 116).Around(298 + i * 54, 366));
        paper.Add(Lettering.Outlined("+5", 54, Tone.Honey.Ink, Tone.Honey.Light).Around(inner - 66, 356));
        var warning = new Panel { With = [new Row { Gap = 14, Align = new(.5f), FitsWidth = true }], Rect = { Size = new(0, 92) }, Children = [new Badge("×2", Tone.Honey, 42), Lettering.Plain("will be gone", 32)] };
        Put(paper, new Bubble(warning) { TailFrom = new(.94f, 1), TailLength = 40, Padding = new(26, 16) }, Anchor.TopRight, -30, -84);
        // The crates stand at 157, 331 and 505, with the second in the middle of the 662. The
        // start one step left of it is right for three crates only.
        float x = inner / 2 - 174;
        foreach (var (icon, left) in ((string, int)[])[("tin", 14), ("bandedBox", 6), ("pumpkin", 2)])
        {
            var crate = new Crate(icon, 140);
            crate.ShowAmount(left);
            paper.Add(crate.Around(x, 590, 140, 143));
            x += 174;
        }
        paper.Add(new BlockButton(Tone.Milk, "Watch", 28) { Icon = "video", FontSize = 36 }.At(34, 712, 276, 112), new BlockButton(Tone.Plum, "Buy", 28) { Icon = "cash", Price = "3", FontSize = 42 }.At(332, 712, inner - 366, 112));
    }

    /// <summary>What it does is seen: one thing is taken out of its piece.</summary>
    static void AddRake(Panel paper)
    {
        const float inner = Narrow - 28;
        string[] rows = ["TTN", "LTN", "LLT"];
        var board = Shape(new WellShape(Color.Hex(0x8A5A36), Color.Hex(0x5E3A20), 24, 7));
        // The board is 20 wider and 22 higher than the cells: 10 stay free at the left, right and
        // bottom, and 12 at the top.
        var cells = new Panel().At(10, 12, 3 * Side, 3 * Side);
        board.Add(cells);
        AddPieces(cells, rows, (0, 2));
        // The dashed frame marks the middle cell, rows[1][1], a 'T'. It is placed by number, so it
        // doesn't follow a change of the rows.
        cells.Add(Shape(new PlateShape(Palette.White.Fade(.3f), 24) { Line = (Palette.White, 7), IsDashed = true }).Around(1.5f * Side, 1.5f * Side, Side, Side));
        paper.Add(board.Around(inner / 2, 262, 3 * Side + 20, 3 * Side + 22), Icons.Image("rake", 300).Around(inner / 2 + 116, 340));
        paper.Add(new Badge("×3", Tone.Sky, 38).Around(inner / 2 + 196, 460));
        paper.Add(Lettering.Sentence("Takes one thing away or hits one box. Costs no move.", 31).Centred().Around(inner / 2, 600, 430, 150));
        paper.Add(new BlockButton(Tone.Plum, "Buy", 28) { Icon = "cash", Price = "6", FontSize = 42 }.At(56, 712, inner - 112, 112));
    }

    static void AddLeave(Panel paper)
    {
        const float inner = Last - 28;
        var truck = Truck("Round 9", ("tin", 14), ("oldNews", 0), ("bandedBox", 6), ("pumpkin", 2));
        // The truck keeps its layout of 520 by 824 and is only drawn smaller, at about 312 by 494.
        // Around 306 it then ends near 553, above the box at 570.
        truck.Object.Scale = new(.6f);
        paper.Add(truck.Around(inner / 2, 306, 520, 824));
        var lost = Shape(WellShape.Butter with { Radius = 28 }).At(36, 570, inner - 72, 112);
        lost.Add(Icons.Image("trophy", 104).Around(66, 54), Lettering.Plain("55", 50).Around(152, 58), new Badge("×2", Tone.Honey, 32).Around(230, 56), Lettering.Plain("will be gone", 28).Centred().Around(364, 56, 184, 80));
        paper.Add(lost);
        // "Stay" takes what "Leave" and the margins leave: 538 - 306 = 232 wide, from 270 to 502,
        // with 36 free at the right as at the left.
        paper.Add(new BlockButton(Tone.Milk, "Leave", 28) { FontSize = 38 }.At(36, 712, 214, 112), new BlockButton(Tone.Leaf, "Stay", 28) { FontSize = 42 }.At(270, 712, inner - 306, 112));
    }
}
