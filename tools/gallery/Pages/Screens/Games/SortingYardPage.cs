/*
 * Shows the town with the pin of the sorting yard and an open bubble that tells about rounds,
 * tickets and rubies. The constructor puts up counters, menu, wishes, occasions and signpost;
 * Create lays them over the land, then adds the figure, the choice of the truck and the sign. X
 * and Y are the yard's place in the world: view, figure, pin and bubble are all set from them and
 * move together.
 */
namespace Corvane.Gallery;

/// <summary>The sorting yard in the town: its sign tells that a round can begin, and more when the pointer is over it.</summary>
public sealed class SortingYardPage : ScreenPage
{
    const float X = -10.4f, Y = 2.2f;

    SortingYardPage()
    {
        AddCounters();
        AddMenu();
        AddWish(0, "ted", 0xF6D08A, isDone: true);
        AddWish(1, "lily", 0xC9E6A8, "2/3");
        AddOccasion(0, "seasonPoint", "3", new TimeLabel("12d", Palette.Cocoa, 26));
        AddOccasion(1, "plane", "", new TimeLabel("2d 4h", Palette.Cocoa, 26));
        AddSignpost(("Orders", "sam", 0x9CC8EE), ("Harbour", "eric", 0xA9D3E8), ("Sorting", "avani", 0xF3A9B4));
    }

    [Template("Gallery/Screens: Games/Sorting yard")]
    public static async Task<SortingYardPage> Create()
    {
        var page = await Over(LandPage.Look(X, Y, 8.6f, -.7f), new SortingYardPage());
        await page.Stand("avani", new Vector2(X + 2.15f, Y + .35f), 1.15f, -40, movement: "wave");
        page.Choose("garbageTruck");
        page.AddSign();
        return page;
    }

    void AddSign()
    {
        // A round, and a reward of the new day.
        var pin = new Pin("blastEnergy", 56);
        pin.Show(Pin.State.Ready);
        pin.Add(new Badge("5", Tone.Sky, 22).Around(100, 10));
        Hang(pin, X, Y, 1.5f);

        var about = new Panel { With = [new Column { Gap = 16, Align = new(0, .5f), FitsWidth = true, FitsHeight = true }] };
        about.Add(Lettering.Plain("Sorting Yard", 36), Line("blastEnergy", "3/5", "+1  12:40"), Line("puzzleTicket", "2", ""), Line("ruby", "5/8", "7:12:40"));
        var bubble = new Bubble(about) { TailFrom = new(0, .5f), TailLength = 30, Padding = new(30, 24, 34, 28) };
        Hang(bubble, X + .56f, Y - .56f, 2.24f, new(0, .5f));
    }

    /// <summary>How much there is, and when it changes.</summary>
    static Panel Line(string icon, string count, string time)
    {
        // The inner panel with icon and count is 132 wide whatever it holds, so with the gap of 18
        // the times start at 150 and stand in a column. The line itself starts at width 0 and
        // grows with its children.
        var line = new Panel { With = [new Row { Gap = 18, Align = new(0, .5f), FitsWidth = true }], Rect = { Size = new(0, 48) }, Children = [new Panel { Rect = { Size = new(132, 48) }, With = [new Row { Gap = 10, Align = new(0, .5f) }], Children = [Icons.Inline(icon, 66), Lettering.Plain(count, 32)] }] };
        // An empty time gets no label, as for the puzzle tickets.
        if (time != "")
            line.Add(new TimeLabel(time, Palette.Mocha, 28));
        return line;
    }

    void AddSignpost(params ReadOnlySpan<(string Name, string Person, int Back)> places)
    {
        const float height = 66, step = 78;
        // Counted up from 30 above the lower edge of a screen 1080 high: three places give 1080 -
        // 30 - 234 = 816, so the boards start at 816, 894 and 972.
        float top = 1080 - 30 - places.Length * step;
        Screen.Add(new ShapeImage { Shape = new BlockShape(Palette.Wood, 12, 6) }.At(134, top - 34, 30, 420));
        for (int i = 0; i < places.Length; i++)
        {
            var (name, person, back) = places[i];
            var board = Shape(new ArrowBoardShape(height));
            board.Add(Lettering.Outlined(name, 27, Palette.Sign.Ink, Color.Hex(0xFFF3D6), .17f).At(62, 14), Face(person, back, 31).Around(16, 31));
            // The badge is found by the name, so a new name in the constructor has to be changed
            // here too.
            if (name == "Sorting")
                board.Add(new Badge("5", Tone.Sky, 20).Around(204, 4));
            board.Object.Angles = new(0, 0, i % 2 == 0 ? -1.3f : 1.3f);
            Screen.Add(board.At(42, top + i * step, 236, height));
        }
    }
}
