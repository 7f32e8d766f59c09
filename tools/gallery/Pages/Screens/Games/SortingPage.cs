namespace Corvane.Gallery;

/// <summary>What all screens of the sorting yard share: the board's pieces, and the truck that waits for its crates.</summary>
public abstract class SortingPage : ScreenPage
{
    protected const float Side = 112;

    protected static readonly Tone Slate = new(Color.Hex(0x5FA9DD), Color.Hex(0xA3D5F5), Color.Hex(0x2F74AC), Tone.Sky.Ink);

    /// <summary>Letters of the drawings below.</summary>
    static readonly Dictionary<char, (Tone Tone, PieceShape.Material Stuff, string Icon)> Kinds = new()
    {
        ['T'] = (Slate, PieceShape.Material.Metal, "tin"),
        ['N'] = (new(Color.Hex(0xFFF6E3), Palette.White, Color.Hex(0xD3B58A), Palette.Cocoa), PieceShape.Material.Paper, "oldNews"),
        ['P'] = (new(Color.Hex(0x3F8F45), Color.Hex(0x74BF70), Color.Hex(0x2A6431), Color.Hex(0x1D4A24)), PieceShape.Material.Compost, "peel"),
        ['L'] = (new(Color.Hex(0xF48C84), Color.Hex(0xFFC0B8), Color.Hex(0xC2524C), Tone.Berry.Ink), PieceShape.Material.Glass, "bulb"),
        ['B'] = (new(Color.Hex(0xF5B134), Color.Hex(0xFFD777), Color.Hex(0xC87F1E), Tone.Honey.Ink), PieceShape.Material.Cloth, "boot"),
    };

    /// <summary>Pieces of one kind that touch are one block.</summary>
    /// <param name="board">Where the cells begin.</param>
    /// <param name="under">The cell over which the pointer is.</param>
    protected static void AddPieces(UIComponent board, string[] rows, (int X, int Y) under)
    {
        var seen = new HashSet<(int, int)>();
        var groups = new List<List<(int X, int Y)>>();
        for (int y = 0; y < rows.Length; y++)
            for (int x = 0; x < rows[y].Length; x++)
            {
                var group = new List<(int, int)>();
                if (Kinds.ContainsKey(rows[y][x]))
                    Collect(rows, x, y, rows[y][x], seen, group);
                if (group.Count > 0)
                    groups.Add(group);
            }
        // The rim of the one under the pointer lies over its neighbours.
        foreach (var group in groups.OrderBy(group => group.Contains(under)))
            AddPiece(board, group, Kinds[rows[group[0].Y][group[0].X]], group.Contains(under));
    }

    static void AddPiece(UIComponent board, List<(int X, int Y)> group, (Tone Tone, PieceShape.Material Stuff, string Icon) kind, bool isUnder)
    {
        int left = group.Min(at => at.X), top = group.Min(at => at.Y), width = group.Max(at => at.X) - left + 1, height = group.Max(at => at.Y) - top + 1;
        string cells = string.Join('/', Enumerable.Range(top, height).Select(y => string.Concat(Enumerable.Range(left, width).Select(x => group.Contains((x, y)) ? '#' : '.'))));
        var shape = new PieceShape(isUnder ? kind.Tone.Hovered : kind.Tone, cells, Side, kind.Stuff) { Rim = isUnder ? Palette.White : null };
        board.Add(new ShapeImage { Shape = shape }.At(left * Side, top * Side, width * Side, height * Side));
        foreach (var (x, y) in group)
            board.Add(Icons.Image(kind.Icon, 98).Around((x + .5f) * Side, (y + .5f) * Side - 4));
    }

    static void Collect(string[] rows, int x, int y, char kind, HashSet<(int, int)> seen, List<(int, int)> group)
    {
        if (y < 0 || y >= rows.Length || x < 0 || x >= rows[y].Length || rows[y][x] != kind || !seen.Add((x, y)))
            return;
        group.Add((x, y));
        Collect(rows, x, y + 1, kind, seen, group);
        Collect(rows, x + 1, y, kind, seen, group);
        Collect(rows, x, y - 1, kind, seen, group);
        Collect(rows, x - 1, y, kind, seen, group);
    }

    /// <summary>A truck with a crate for each goal. A number that is 0 shuts the crate.</summary>
    protected static Panel Truck(string level, bool isShut, params (string Icon, int Left)[] goals)
    {
        const float width = 176;
        var truck = new Panel { With = [new ShapeImage { Shape = new TruckShape(isShut), TakesPointers = false }], Rect = { Size = new(520, 824) } };
        var hold = TruckShape.Hold;
        for (int i = 0; i < goals.Length && !isShut; i++)
        {
            var crate = new Crate(goals[i].Icon, width);
            if (goals[i].Left > 0)
                crate.ShowAmount(goals[i].Left);
            else
                crate.Close();
            float shelf = hold.Y + hold.Height / 2 * (i / 2 + 1) - (i / 2 == 0 ? TruckShape.Board / 2 : TruckShape.Board);
            truck.Add(crate.At(hold.Center.X + (i % 2 == 0 ? -width - 14 : 14), shelf - crate.Rect.Size.Y + 5, width, crate.Rect.Size.Y));
        }
        truck.Add(Plate(level).Around(TruckShape.Plate.X, TruckShape.Plate.Y, 236, 84));
        return truck;
    }

    /// <summary>The level is the truck's number.</summary>
    static Panel Plate(string level) => new()
    {
        With = [new ShapeImage { Shape = new PlateShape(Palette.White, 16) { Line = (Palette.Cocoa, 4), HasShadow = true }, TakesPointers = false }, new Row { Align = new(.5f), Padding = new(28, 0), FitsWidth = true }],
        Rect = { MinWidth = 236 },
        Children = [Lettering.Plain(level, 40)],
    };

    /// <summary>A reward is won when the tower is as high as its shelf.</summary>
    protected static WoodPanel Today()
    {
        const int done = 5, all = 8;
        const float height = 76, bottom = 722, tower = 76, width = 190;
        var panel = new WoodPanel();
        panel.Add(new TitleBoard("Today", 40, 260).Around(270, 2));
        var paper = panel.Content;
        foreach (var (count, icon) in ((int, string)[])[(2, "plankCrate"), (4, "goldenFeed"), (6, "sortingChest")])
        {
            float shelf = bottom - (count - 1) * height;
            paper.Add(new ShapeImage { Shape = new BlockShape(Palette.Wood, 8, 7) }.At(tower + width + 14, shelf, 210, 24), Icons.Image(icon, 128).Around(tower + width + 122, shelf - 52));
            if (count <= done)
                paper.Add(Badge.Check(22).Around(tower + width + 176, shelf - 92));
        }
        var chance = new Random(4);
        for (int i = 0; i < all; i++)
        {
            bool isFull = i < done;
            float x = tower + (isFull ? chance.Next(-9, 9) : 0), y = bottom - i * height;
            paper.Add(new ShapeImage { Shape = isFull ? new CrateShape(CrateShape.Layer.Front) : new PlateShape(Palette.Butter, 14) { Line = (Palette.Crust, 4), IsDashed = true } }.At(x, y + (isFull ? 0 : 4), width, height - (isFull ? 0 : 8)));
        }
        paper.Add(Icons.Image("ruby", 150).Around(tower + width / 2, bottom - (all - 1) * height - 66));
        paper.Add(new TimeLabel("7:12:40", Palette.Mocha, 30).Around(tower + width + 122, 96));
        return panel;
    }
}
