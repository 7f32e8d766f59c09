/*
 * Shows a choice in a tale as a river that parts in two. Create lays the land first, then awaits
 * the things, the boat with Lily, the clouds over the right arm and the asker's picture.
 * AddQuestion and AddAnswers come last and put the inscription, the asker and the signpost on
 * Screen. Places are mostly given as points on the screen and turned into cells where the land
 * needs them.
 */
namespace Corvane.Gallery;

/// <summary>A question in a tale: a fork in the river, with a signpost whose boards are the answers.</summary>
public sealed class TaleForkPage : TravelPage
{
    static readonly (string Model, float X, float Y, float Size, float Turn)[] Things =
    [
        ("lanternPost", 715, 820, 1, 0), ("lanternPost", 560, 700, 1, 0), ("lanternPost", 390, 622, 1, 0), ("pine1", 1010, 470, 1.1f, 0), ("pine2", 900, 410, 1, 0), ("pine3", 1120, 430, 1.1f, 0), ("oak1", 700, 330, 1, 0), ("oak2", 1290, 330, 1, 0), ("pine2", 480, 330, 1, 0),
        ("pine1", 250, 300, 1.1f, 0), ("pine3", 1500, 340, 1, 0), ("pine1", 1720, 300, 1.1f, 0), ("pine2", 1560, 800, 1.1f, 0), ("pine1", 1690, 880, 1.2f, 0), ("pine3", 1830, 800, 1.1f, 0), ("bramble", 1400, 860, 1.4f, 0), ("bramble", 1520, 960, 1.3f, 60), ("rock1", 1300, 960, 1, 0),
        ("reeds1", 1180, 940, 1, 0), ("pine3", 1880, 1010, 1.1f, 0), ("oak2", 1690, 1080, 1, 0), ("zazoza", 660, 850, 1.2f, -30), ("flowers2", 1080, 600, 1, 0),
    ];

    TaleForkPage() : base(10) => Light = Dusk;

    [Template("Gallery/Screens: Travels/Tale fork")]
    public static async Task<TaleForkPage> Create()
    {
        var page = new TaleForkPage();
        page.AddLand();
        foreach (var (model, x, y, size, turn) in Things)
            await page.Stand(model, x, y, size, turn);
        // AddLampBoat takes a cell and this Stand a point on the screen, hence Cell here only.
        // Lily has nearly the same point as the boat, so the two have to be moved together.
        await page.AddLampBoat(page.Cell(975, 985), 1.3f, 105, 460);
        await page.Stand("lily", 985, 985, 1.1f, 170, .2f);
        // The clouds climb to the right in a zigzag, as each odd one lies 40 lower: y is 655, 673,
        // 611, 629 and so on. The three models take turns.
        for (int i = 0; i < 7; i++)
            await page.Stand($"cloudCover{1 + i % 3}", 1390 + i * 90, 655 - i * 22 + i % 2 * 40, .72f, i * 77, movement: "");
        page.AddQuestion(await LoadFigure("eric"));
        page.AddAnswers();
        return page;
    }

    void AddLand()
    {
        var land = new RiverLand();
        land.AddMeadow((x, y) => Seen(x, y));
        // X and Y are points on the screen, and Z is half the river's width in cells. The first
        // way comes from below and ends at y = 880, while both arms begin at 900, so they overlap
        // at the fork.
        Vector3[][] ways =
        [
            [new(950, 1500, 1.5f), new(960, 1150, 1.5f), new(975, 880, 1.4f)],
            [new(975, 900, 1.3f), new(790, 660, 1.05f), new(420, 510, 1.05f), new(-200, 430, 1.05f)],
            [new(975, 900, 1.3f), new(1170, 660, 1.05f), new(1540, 510, 1.05f), new(2150, 430, 1.05f)],
        ];
        // The ways are smoothed on the screen and only then turned into cells. The list is walked
        // twice below, and ToList keeps the smoothing from running again.
        var lines = ways.Select(way => RiverLand.Smooth(way)).Select(line => (Middle: line.ConvertAll(point => Cell(point.X, point.Y)), Half: line.ConvertAll(point => point.Z))).ToList();
        // All three rivers are added before the first calm water, so at the fork no river comes
        // after the calm water of another.
        foreach (var (middle, half) in lines)
            land.AddRiver(middle, half, .4f);
        foreach (var (middle, half) in lines)
            land.AddCalm(middle, half);
        // The pool lies between the end of the first way and the start of the arms, and covers the
        // place where the three meet.
        land.AddPool(Cell(974, 890), 1.42f);
        land.Build(World, this);
    }

    void AddQuestion(Sprite asker)
    {
        // The darkness over the right way is added to Screen first, so that the words and signs
        // added later lie above it.
        foreach (var (x, y, size) in ((float, float, float)[])[(1640, 520, 1300), (1840, 640, 1000)])
        {
            var dark = Icons.Image("fx-glow", size);
            dark.Color = Color.Hex(0x141C44).Fade(.7f);
            Screen.Add(dark.Around(x, y));
        }
        // Found is 27/60 = .45, and .14 stands for the 8 letters that the lamp way brings.
        // Together they give .59, which passes the crate at .5, so the crate is lit as within
        // reach. These numbers and the "+8" in AddAnswers are not linked: change them together.
        Screen.Add(new Inscription(1420, .45f, "27/60", [("surpriseBox", .25f), ("brickCrate", .5f), ("surpriseBox", .75f), ("shipMoonlight", 1)], .14f).At(250, 30));
        Screen.Add(new Figure(asker, 860).OnFoot(206, 1350));
        var words = Bubble.Speech("Two ways. One has lamps. They need oil.", 410, 34);
        (words.TailFrom, words.TailLength) = (new(.4f, 0), 34);
        Screen.Add(words.At(36, 360));
        Screen.Add(new BlockButton(Tone.Milk, "Again") { Glyph = "undo", FontSize = 30 }.At(430, 960, 196, 72));
    }

    void AddAnswers()
    {
        // The post comes before the boards, which reach over it from both sides: one ends at x =
        // 1004, the other begins at 962.
        Screen.Add(new ShapeImage { Shape = new BlockShape(Palette.Sign, 14, 8), TakesPointers = false }.At(960, 232, 42, 476));
        AddBoard("The lamp way", 524, 270, isLeft: true);
        AddBoard("The dark way", 962, 400, isLeft: false);
        Screen.Add(new BlockButton(Tone.Leaf, "Light it", 26) { Icon = "lampOil", Price = "6", FontSize = 42 }.At(600, 406, 330, 100));
        Screen.Add(new Pill(58, new Amount("gateLetter", "+8", 36)) { Color = Tone.Honey.Light }.Around(765, 536));
        Screen.Add(new BlockButton(Tone.Milk, "Row on", 26) { FontSize = 38 }.At(1040, 532, 260, 92));
    }

    void AddBoard(string text, float x, float y, bool isLeft)
    {
        const float width = 480, height = 122;
        var board = new ShapeImage { Shape = new ArrowBoardShape(height), TakesPointers = false };
        // The left board is the same shape, mirrored. Its label is added to Screen and not to the
        // board, or the letters would be mirrored too. The label's shift of 16 changes sides with
        // the board: 764 + 16 on the left, 1202 - 16 on the right.
        if (isLeft)
            board.Object.Scale = new(-1, 1, 1);
        Screen.Add(board.Around(x + width / 2, y + height / 2, width, height), Lettering.Outlined(text, 50, Palette.Sign.Ink, Color.Hex(0xFFF3D6), .17f).Around(x + width / 2 + (isLeft ? 16 : -16), y + height / 2 - 4));
    }
}
