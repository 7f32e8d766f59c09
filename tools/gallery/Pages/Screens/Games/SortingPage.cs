/*
 * Turns rows of letters into blocks of tiles, and builds the truck and the tower of crates that
 * the sorting screens show. For the board, AddPieces walks the cells, Collect gathers those of one
 * letter that touch, and AddPiece draws the group as one shape with an icon on each tile. The
 * truck and the tower are made from plain numbers and handed back for the caller to place. Nothing
 * is kept between calls: the only shared state is the table of kinds.
 */
namespace Corvane.Gallery;

/// <summary>What all screens of the sorting yard share: the board's pieces, and the truck that waits for its crates.</summary>
public abstract class SortingPage : ScreenPage
{
    /// <summary>
    /// Width and height of a cell. Cell x begins at x * Side, and its middle is at (x + .5) * Side.
    /// </summary>
    protected const float Side = 112;

    /// <summary>Letters of the drawings below.</summary>
    static readonly Dictionary<char, (PieceShape.Material Stuff, string Icon)> Kinds = new()
    {
        ['T'] = (PieceShape.Material.Metal, "tin"),
        ['N'] = (PieceShape.Material.Paper, "oldNews"),
        ['P'] = (PieceShape.Material.Compost, "peel"),
        ['L'] = (PieceShape.Material.Glass, "bulb"),
        ['B'] = (PieceShape.Material.Cloth, "boot"),
    };

    /// <summary>Pieces of one kind that touch are one block.</summary>
    /// <param name="board">Where the cells begin.</param>
    /// <param name="under">The cell over which the pointer is.</param>
    protected static void AddPieces(UIComponent board, string[] rows, (int X, int Y) under)
    {
        // Shared by the whole walk, so that a tile gathered from one start is not gathered again
        // from another. Without it a block of five would be drawn five times.
        var seen = new HashSet<(int, int)>();
        var groups = new List<List<(int X, int Y)>>();
        for (int y = 0; y < rows.Length; y++)
            for (int x = 0; x < rows[y].Length; x++)
            {
                var group = new List<(int, int)>();
                // A letter without a kind, such as the dot, is passed over. For a tile that is
                // already in a block, Collect returns at once and the group stays empty, which the
                // count below filters out.
                if (Kinds.ContainsKey(rows[y][x]))
                    Collect(rows, x, y, rows[y][x], seen, group);
                if (group.Count > 0)
                    groups.Add(group);
            }
        // The rim of the one under the pointer lies over its neighbours.
        foreach (var group in groups.OrderBy(group => group.Contains(under)))
            AddPiece(board, group, Kinds[rows[group[0].Y][group[0].X]], group.Contains(under));
    }

    static void AddPiece(UIComponent board, List<(int X, int Y)> group, (PieceShape.Material Stuff, string Icon) kind, bool isUnder)
    {
        // The smallest box around the group, in cells. The group must not be empty, or Min and Max
        // would throw.
        int left = group.Min(at => at.X), top = group.Min(at => at.Y), width = group.Max(at => at.X) - left + 1, height = group.Max(at => at.Y) - top + 1;
        // Writes the box as a drawing with rows parted by slashes. Tiles (0, 0), (1, 0), (0, 1),
        // (0, 2) and (1, 2) become "##/#./##"; the dot keeps a cell free that lies in the box but
        // belongs to another block.
        string cells = string.Join('/', Enumerable.Range(top, height).Select(y => string.Concat(Enumerable.Range(left, width).Select(x => group.Contains((x, y)) ? '#' : '.'))));
        var shape = PieceShape.Of(kind.Stuff, cells, Side);
        if (isUnder)
            shape = shape with { Tone = shape.Tone.Hovered, Rim = Palette.White };
        // The shape goes in before its icons, which would otherwise be hidden under it.
        board.Add(new ShapeImage { Shape = shape }.At(left * Side, top * Side, width * Side, height * Side));
        foreach (var (x, y) in group)
            board.Add(Icons.Image(kind.Icon, 98).Around((x + .5f) * Side, (y + .5f) * Side - 4));
    }

    /// <summary>
    /// Fills group with the tiles of one kind that can be reached over shared edges; corners do not
    /// count. It calls itself for the four neighbours and ends because a tile enters seen only
    /// once.
    /// </summary>
    static void Collect(string[] rows, int x, int y, char kind, HashSet<(int, int)> seen, List<(int, int)> group)
    {
        // The order matters: the bounds are checked before the letter is read, and the cell is
        // marked only when the letter fits. Marked earlier, a neighbour of another kind would be
        // lost to its own block.
        if (y < 0 || y >= rows.Length || x < 0 || x >= rows[y].Length || rows[y][x] != kind || !seen.Add((x, y)))
            return;
        group.Add((x, y));
        Collect(rows, x, y + 1, kind, seen, group);
        Collect(rows, x + 1, y, kind, seen, group);
        Collect(rows, x, y - 1, kind, seen, group);
        Collect(rows, x - 1, y, kind, seen, group);
    }

    /// <summary>A number that is 0 shuts the crate.</summary>
    protected static GoalTruck Truck(string level, params (string Icon, int Left)[] goals)
    {
        var truck = new GoalTruck(level, [.. goals.Select(goal => goal.Icon)]);
        // Crates and goals are paired by position, which relies on the truck keeping the order of
        // the icons it was given.
        foreach (var (crate, (_, left)) in truck.Crates.Zip(goals))
            if (left > 0)
                crate.ShowAmount(left);
            else
                crate.Close();
        return truck;
    }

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
            // Level with the upper edge of the crate that wins it: the second crate begins at 722
            // - 76 = 646, and so does the shelf for 2.
            float shelf = bottom - (count - 1) * height;
            paper.Add(new ShapeImage { Shape = new BlockShape(Palette.Wood, 8, 7) }.At(tower + width + 14, shelf, 210, 24), Icons.Image(icon, 128).Around(tower + width + 122, shelf - 52));
            if (count <= done)
                paper.Add(Badge.Check(22).Around(tower + width + 176, shelf - 92));
        }
        // The fixed seed gives the same slightly crooked tower each time, so the picture does not
        // change between runs. Next(-9, 9) yields -9 to 8.
        var chance = new Random(4);
        for (int i = 0; i < all; i++)
        {
            bool isFull = i < done;
            float x = tower + (isFull ? chance.Next(-9, 9) : 0), y = bottom - i * height;
            // Crates fill the full step of 76 and so touch one another; the dashed places still to
            // be filled are 8 lower in height and moved down by 4, which leaves gaps between them.
            paper.Add(new ShapeImage { Shape = isFull ? new CrateShape(CrateShape.Layer.Front) : new PlateShape(Palette.Butter, 14) { Line = (Palette.Crust, 4), IsDashed = true } }.At(x, y + (isFull ? 0 : 4), width, height - (isFull ? 0 : 8)));
        }
        paper.Add(Icons.Image("ruby", 150).Around(tower + width / 2, bottom - (all - 1) * height - 66));
        paper.Add(new TimeLabel("7:12:40", Palette.Mocha, 30).Around(tower + width + 122, 96));
        return panel;
    }
}
