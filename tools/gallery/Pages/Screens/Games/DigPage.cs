/*
 * Shows a half dug field with a whale below it, and beside it the reward, the keys found so far
 * and a talking figure. Field is the one source for the cells: AddField draws them from it,
 * IsClosed answers for single cells and Count makes the numbers at the top. Create builds the
 * models, lets the constructor add the parts and then stands plants around the field.
 * CreateTooltip takes that finished page and adds a bubble on top.
 */
namespace Corvane.Gallery;

/// <summary>The digging meadow: something large lies below it, and every cell that is dug shows a little more.</summary>
public sealed class DigPage : RiverPage
{
    /// <summary>
    /// The field has 16 columns and 11 rows, so it covers 34 to 1314 across and 132 to 1012 down;
    /// the panel at 1370 begins right of it.
    /// </summary>
    const float Side = 80, Left = 34, Top = 132;

    /// <summary>Closed cells, dug ones, and places without one.</summary>
    static readonly string[] Field =
    [
        "..o##o..........",
        "...ooo..........",
        "...oo#........oo",
        "...oo###.....ooo",
        ".##ooo####o####.",
        "#ooooo##ooo###..",
        "#ooooo###oo##...",
        "#oooo#######....",
        "##ooo#oo####....",
        ".##o#ooo###.....",
        "..#######.......",
    ];

    DigPage(SceneObject whale, SceneObject shovel, Sprite ray)
    {
        Screen.Add(new Shade());
        AddField(whale, shovel);
        AddTop();
        AddReward();
        AddRay(ray);
    }

    [Template("Gallery/Screens: Games/Dig")]
    public static async Task<DigPage> Create()
    {
        var page = new DigPage(await App.Assets.BuildAsync("buriedWhale"), await App.Assets.BuildAsync("digShovel"), await LoadFigure("ray"));
        page.ShowRiver(1250, 1500);
        foreach (var (model, x, y, size) in ((string, float, float, float)[])
            [("fruitTree1", 80, 235, 1), ("flowers1", 170, 190, 1.2f), ("fruitTree2", 1290, 240, 1), ("bush", 60, 1010, 1.3f), ("flowers2", 160, 1000, 1.2f), ("rock1", 1290, 1010, 1.1f), ("flowers3", 1220, 985, 1.2f), ("oak1", 1890, 180, 1)])
            await page.Stand(model, x, y, size);
        return page;
    }

    /// <summary>What lies below was clicked at the right.</summary>
    [Template("Gallery/Screens: Games/Dig tooltip")]
    public static async Task<DigPage> CreateTooltip()
    {
        var page = await Create();
        var about = new Panel { With = [new Column { Gap = 6, Align = new(.5f), FitsWidth = true, FitsHeight = true }] };
        about.Add(Icons.Image("buriedWhale", 330), Lettering.Plain("Whale on Dry Land", 38), new Panel { With = [new Row { Gap = 10, Align = new(.5f), FitsWidth = true }], Rect = { Size = new(0, 66) }, Children = [Icons.Inline("rustyKey", 84), Lettering.Plain("3", 42)] });
        // The tail points at the "Whale" button from AddReward. With the pivot at the right, the
        // bubble's edge stays at 1338, and a tail of 40 ends at 1378, shortly before the button at
        // 1396. If that button moves, this must follow.
        var bubble = new Bubble(about) { TailFrom = new(1, .5f), TailLength = 40, Padding = new(40, 24, 40, 20) }.At(1338, 170);
        // Longer words need room at its left.
        bubble.Rect.Pivot = new(1);
        page.Screen.Add(bubble);
        return page;
    }

    void AddField(SceneObject whale, SceneObject shovel)
    {
        // The first row gives the width for all, so every row of Field needs the same length.
        float width = Field[0].Length * Side, height = Field.Length * Side;
        // Earth lies below closed and dug cells alike, so both become '#' here; only the dots stay
        // empty.
        string all = string.Join('/', Field).Replace('o', '#');
        var earth = PieceShape.Of(PieceShape.Material.Earth, all, Side);
        Screen.Add(new ShapeImage { Shape = earth with { Gap = -6, Radius = 34 } }.At(Left, Top, width, height));
        // It is never seen beside the grass.
        var below = new Panel { With = [new ShapeImage { Shape = earth with { Gap = 5 }, Color = Color.Clear }, new Mask()] };
        // The whale is centred below the whole field and cut to the shape of the earth. The grass
        // cells are added after it and cover it where nobody has dug yet.
        below.Add(FrontView.Buried(whale, new(width, height)).Around(width / 2, height / 2));
        Screen.Add(below.At(Left, Top, width, height));
        for (int row = 0; row < Field.Length; row++)
            for (int column = 0; column < Field[row].Length; column++)
                if (Field[row][column] != '.')
                    Screen.Add(new ShapeImage { Shape = PieceCellShape.At(PieceShape.Material.Grass, Side, column, row, IsClosed) }.At(Left + column * Side, Top + row * Side, Side, Side));
        // What has just been found.
        float x = Left + 9.5f * Side, y = Top + 6.4f * Side;
        // The spot is 34 + 9.5 * 80 = 794 and 132 + 6.4 * 80 = 644: column 9 in row 6, an 'o' in
        // Field. Whoever changes the holes must keep a dug cell here.
        Screen.Add(Rays(Tone.Honey.Light, 260).Around(x, y), Icons.Image("rustyKey", 124).Around(x, y), new FrontView(shovel, 170).At(x + 30, y - 4));
        // Without an "idle" clip the shovel gets no player and simply stands still.
        if (App.Assets.Get<Model>(shovel.Name).Clip("idle") is { } clip)
            shovel.Add(new ClipPlayer()).Add(clip);
    }

    /// <summary>
    /// Places outside the field count as not closed, so one may ask about the neighbours of a cell
    /// at the edge. The test of y must come first, as Field[y] is read right after it. (3, 0) is
    /// true, (2, 0) is dug and false, (0, -1) is false.
    /// </summary>
    static bool IsClosed(int x, int y) => y >= 0 && y < Field.Length && x >= 0 && x < Field[y].Length && Field[y][x] == '#';

    void AddTop()
    {
        // As many cells as there are things to find.
        Screen.Add(new Panel
        {
            With = [new Row { Gap = 26, Align = new(0, .5f) }],
            Children = [new TitleBoard("The Old Meadow", 48, 340), new Pill(52, new TimeLabel("2d 14h", Palette.Cocoa, 30)), new Pill(52, Icons.Inline("grass", 56), Lettering.Plain($"{Count("o")}/{Count("o#")}", 30))],
        }.At(32, 22, 1200, 86));
        Screen.Add(new Counter("shovel", 226) { Text = "7", HasPlus = true }.At(1392, 32, 226, 64), new RoundButton(Tone.Sky, "help").At(1734, 26, 72, 79), RoundButton.Close(() => { }).At(1826, 26));
    }

    /// <summary>
    /// The text is a set of characters, not a word to search for: "o" counts the dug cells, 46, and
    /// "o#" all cells, 102. The pill therefore says 46/102 and follows Field by itself.
    /// </summary>
    static int Count(string kinds) => Field.Sum(row => row.Count(kinds.Contains));

    /// <summary>The whale comes out when all its keys are found.</summary>
    void AddReward()
    {
        const int keys = 3, found = 2;
        var panel = new WoodPanel().At(1370, 196, 510, 500);
        var finds = new BlockButton(Tone.Milk);
        finds.Put(new Panel { With = [new Row { Gap = 2, Align = new(.5f) }], Rect = { Anchor = Anchor.Fill, Margins = 0 }, Children = [Icons.Inline("grass", 66), Icons.Inline("feed", 66), Icons.Inline("money", 66)] });
        // Both tabs reach from 140 to 224 and the panel starts at 196. They are added after it and
        // so overlap its upper edge by 28.
        Screen.Add(panel, new BlockButton(Tone.Honey, "Whale") { FontSize = 34 }.At(1396, 140, 220, 84), finds.At(1634, 140, 220, 84));
        var paper = panel.Content;
        paper.Add(Icons.Image("buriedWhale", 300).Around(241, 182));
        // The wells start at 34, 176 and 318 and end at 448, evenly around the middle at 241.
        // Those from index found on stay empty, here the third.
        for (int i = 0; i < keys; i++)
        {
            var place = Shape(WellShape.Butter with { Radius = 24 }).At(34 + i * 142, 340, 130, 112);
            if (i < found)
                place.Add(Icons.Image("rustyKey", 108).Around(65, 56));
            paper.Add(place);
        }
    }

    void AddRay(Sprite ray)
    {
        Screen.Add(new Figure(ray, 370).OnFoot(1770, 1050));
        var words = Bubble.Speech("\"Whale in meadow!\" I've printed it already.", 250);
        words.TailFrom = new(1, .5f);
        Screen.Add(words.At(1356, 730));
        Screen.Add(new BlockButton(Tone.Honey, "Shop") { Icon = "market", FontSize = 36 }.At(1370, 940, 240, 96));
    }
}
