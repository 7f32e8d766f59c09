/*
 * Lays out a round of the tile puzzle: the truck on the left, the board in the middle, a figure
 * and a tool on the right. Both public ways in lead to the private Create, which loads the figure
 * before it calls the constructor, as a constructor cannot wait. The number of moves is the only
 * thing that differs in the constructor; CreateOffer asks for 0 and then lays a dimmed window over
 * the finished page. The board is drawn from Rows by AddPieces of the base class, and the extras
 * are put on top by cell numbers that must agree with those rows.
 */
namespace Corvane.Gallery;

/// <summary>The tile puzzle of the sorting yard: what is taken off the table flies into the crates of the truck.</summary>
public sealed class SortingBoardPage : SortingPage
{
    const float Left = 592, Top = 92, Frame = 24;

    /// <summary>
    /// One letter for a tile, top row first; a dot is a cell that AddPieces leaves empty. The dot
    /// in the sixth row is filled by AddBonus at (6, 5), and the last row holds the boxes and beds.
    /// The width of the board is taken from the first row, so the rows must be equally long.
    /// </summary>
    static readonly string[] Rows =
    [
        "TTNNPPLBB",
        "TNNLLPLLB",
        "TTBLLPPLN",
        "PBBBTTPNN",
        "PPLBTNNLN",
        "LPPTTN.LL",
        "LLBBTTPPL",
        ".........",
    ];

    SortingBoardPage(Sprite avani, int moves)
    {
        Veil();
        Screen.Add(new ShapeImage { Shape = new PierShape(96), Rect = { Anchor = Anchor.FillBottom, Size = new(0, 150) } });
        Screen.Add(Truck("Level 23", ("tin", 14), ("oldNews", 0), ("bandedBox", 6), ("pumpkin", 2)).At(28, 232));
        AddTop(moves);
        AddBoard();
        AddRight(avani);
    }

    [Template("Gallery/Screens: Games/Sorting board")]
    public static Task<SortingBoardPage> Create() => Create(18);

    /// <summary>Out of moves: tea gives new ones.</summary>
    [Template("Gallery/Screens: Games/Sorting moves")]
    public static async Task<SortingBoardPage> CreateOffer()
    {
        // The offer must come after the page is complete, because what is added later lies over
        // what is there.
        var page = await Create(0);
        page.AddOffer(await LoadFigure("avani"));
        return page;
    }

    /// <summary>
    /// The arguments are worked out from left to right: the look at the land, then the figure, then
    /// the page itself, which needs the loaded sprite.
    /// </summary>
    static async Task<SortingBoardPage> Create(int moves) => await Over(LandPage.Look(-7.5f, -3, 11), new SortingBoardPage(await LoadFigure("avani"), moves));

    void AddOffer(Sprite avani)
    {
        Screen.Add(new Picture { Color = Palette.Dim.Fade(.59f), Rect = { Anchor = Anchor.Fill, Margins = 0 } });
        var popup = new Popup("Tea break?", 1130, 690) { Closing = () => { } };
        var paper = popup.Content;
        paper.Add(new Figure(avani, 560).OnFoot(206, 612));
        var tray = Shape(new BlockShape(Palette.Wood, 24, 10)).At(420, 206, 640, 40);
        paper.Add(tray);
        // Five cups, 96 apart from 490 to 874, match the "+5" beside them.
        for (int i = 0; i < 5; i++)
            paper.Add(Icons.Image("tea", 142).Around(490 + i * 96, 150));
        paper.Add(Lettering.Outlined("+5", 72, Tone.Honey.Ink, Tone.Honey.Light).Around(1002, 142));
        // The same numbers as on the truck behind the window. "oldNews" is left out because it has
        // 0 left there and its crate is shut.
        foreach (var (icon, left, x) in ((string, int, float)[])[("tin", 14, 560), ("bandedBox", 6, 740), ("pumpkin", 2, 920)])
        {
            var crate = new Crate(icon, 140);
            crate.ShowAmount(left);
            paper.Add(crate.Around(x, 392, 140, 143));
        }
        paper.Add(new BlockButton(Tone.Milk, "Watch", 26) { Icon = "video", FontSize = 38 }.At(420, 510, 290, 110), new BlockButton(Tone.Plum, "Buy", 26) { Icon = "cash", Price = "9", FontSize = 42 }.At(734, 510, 326, 110));
        Screen.Add(popup.Around(668, 552, 1130, 690), Today().At(1320, 176, 540, 856));
    }

    void AddTop(int left)
    {
        var word = Lettering.Outlined("moves", 28, Palette.Sign.Ink, Color.Hex(0xFFF3D6));
        word.MinFontSize = 22;
        word.Align = new(.5f);
        var moves = Shape(new TitleBoardShape(158)).At(28, 30, 286, 158);
        moves.Add(Icons.Image("tea", 132).Around(76, 64), Lettering.Outlined($"{left}", 84, Palette.Sign.Ink, Color.Hex(0xFFF3D6), .15f).Around(190, 56), word.Around(190, 118, 168, 36));
        var score = Shape(new BlockShape(Tone.Milk with { Face = Palette.Paper, Light = Palette.White }, 30, 6)).At(360, 78, 168, 64);
        score.Add(Icons.Image("trophy", 84).Around(14, 28), Lettering.Plain("1,240", 34).Around(98, 30), new Badge("×2", Tone.Honey, 22).Around(160, -12));
        Screen.Add(moves, score);
    }

    void AddBoard()
    {
        // Nine letters and eight rows of 112 give 1008 by 896. The wooden frame adds 24 on each
        // side, and 12 more below.
        float width = Rows[0].Length * Side, height = Rows.Length * Side;
        Screen.Add(new WoodPanel(40).At(Left - Frame, Top - Frame, width + 2 * Frame, height + 2 * Frame + 12));
        var board = Shape(new WellShape(Color.Hex(0x8A5A36), Color.Hex(0x5E3A20), 24, 7)).At(Left - 8, Top - 8, width + 16, height + 16);
        Screen.Add(board);
        // The well begins 8 before the board on both axes, so this shift of 8 brings cell (0, 0)
        // back to Left and Top. What follows can then be placed at cell number times Side.
        var cells = new Panel().At(8, 8, width, height);
        board.Add(cells);
        // The pointer is over (4, 4), a "T", so the whole block of seven tiles around it is drawn
        // as hovered.
        AddPieces(cells, Rows, (4, 4));
        AddMultiplier(cells, 4, 4);
        AddBonus(cells, 6, 5);
        // Pairs of column and bands, in row 7, the last one. With the beds in columns 0, 4 and 8
        // they fill its nine cells.
        foreach (var (x, bands) in ((int, int)[])[(1, 1), (2, 2), (3, 1), (5, 0), (6, 2), (7, 1)])
            cells.Add(new ShapeImage { Shape = new BoxShape(bands, Side) }.At(x * Side, 7 * Side, Side, Side));
        AddBed(cells, 0, "sprout", 66);
        AddBed(cells, 4, "pumpkin", 100);
        AddBed(cells, 8, "sprout", 92);
        foreach (var (x, y) in ((int, int)[])[(3, 1), (8, 3), (0, 5)])
            cells.Add(new ShapeImage { Shape = new SoapShape(51) }.Around((x + .5f) * Side, (y + .5f) * Side - 4, 102, 102));
    }

    /// <summary>It lies on one tile, and counts for the whole piece.</summary>
    static void AddMultiplier(UIComponent cells, int x, int y)
    {
        // The other six cells of the block that holds (4, 4). They are listed by hand and not
        // looked up, so a change of the letters in Rows needs a new list here.
        foreach (var (otherX, otherY) in ((int, int)[])[(4, 3), (5, 3), (3, 5), (4, 5), (4, 6), (5, 6)])
            cells.Add(Lettering.Outlined("×2", 32, Tone.Sky.Ink, Palette.White.Fade(.8f)).Around((otherX + .78f) * Side, (otherY + .74f) * Side));
        cells.Add(new Badge("×2", Tone.Honey, 27).Around((x + .78f) * Side, (y + .76f) * Side));
    }

    /// <summary>Whoever clears it gets moves.</summary>
    static void AddBonus(UIComponent cells, int x, int y)
    {
        // A piece of a single cell, made without AddPieces because its material has no letter. It
        // belongs on a dot in Rows, or it would cover another tile.
        var piece = PieceShape.Of(PieceShape.Material.Plain, "#", Side);
        cells.Add(new ShapeImage { Shape = piece }.At(x * Side, y * Side, Side, Side), Icons.Image("tea", 92).Around((x + .46f) * Side, (y + .42f) * Side),
            Lettering.Outlined("+3", 40, piece.Tone.Ink).Around((x + .68f) * Side, (y + .7f) * Side));
    }

    static void AddBed(UIComponent cells, int x, string plant, float size) =>
        cells.Add(new ShapeImage { Shape = new BedShape(Side) }.At(x * Side, 7 * Side, Side, Side), Icons.Image(plant, size).Around((x + .5f) * Side, 7.46f * Side));

    void AddRight(Sprite avani)
    {
        Screen.Add(new Figure(avani, 560).OnFoot(1764, 1020));
        var rake = Shape(new BlockShape(Palette.Wood, 30, 12, 6)).At(1664, 836, 212, 196);
        rake.Add(new ShapeImage { Shape = new WellShape(Palette.White, Palette.Biscuit, 20) }.At(14, 14, 184, 156), Icons.Image("rake", 178).Around(102, 84), new Badge("3", Tone.Sky, 28).Around(200, 4));
        Screen.Add(rake, RoundButton.Close(() => { }).At(1826, 26), new RoundButton(Tone.Milk, "settings").At(1734, 26, 72, 79));
    }
}
