/*
 * Shows a shop window where portions of energy are laid out as plates on a blanket. The private
 * constructor builds all that needs no loading: the counters, the window, the blanket and, through
 * AddPlates, each offer. Create then awaits the camp and Lisa's picture, and puts her into the
 * content of the same window. Amounts, prices and times are fixed samples.
 */
namespace Corvane.Gallery;

/// <summary>Energy for travellers, as Lisa sells it: the dearer the offer, the fuller the plate.</summary>
public sealed class LunchPage : UpriverPage
{
    const float BlanketLeft = 372, BlanketTop = 26, BlanketWidth = 1226, BlanketHeight = 730, PlateSize = 206, LargePlate = 236;

    readonly StallWindow _window = new("Lisa's Lunches", StallWindow.Shop);
    readonly Panel _blanket = new() { With = [new ShapeImage { Shape = new BlanketShape(Tone.Berry.Face), TakesPointers = false }] };

    LunchPage()
    {
        Veil();
        Screen.Add(new Counter("expeditionEnergy", 300) { Text = "4", Limit = "/60", Level = .07f }.At(950, 12, 300, 64));
        AddPurse();
        Put(_window, Anchor.Center, 0, -66);
        _window.Content.Add(_blanket.At(BlanketLeft, BlanketTop, BlanketWidth, BlanketHeight), Says("Nobody finds a beacon hungry. Sit down and eat.").At(34, 34));
        AddPlates();
    }

    [Template("Gallery/Screens: Travels/Lunch")]
    public static async Task<LunchPage> Create()
    {
        var page = new LunchPage();
        await page.AddCamp();
        page._window.Content.Add(new Figure(await LoadFigure("lisa"), 530).OnFoot(196, 770));
        return page;
    }

    static Bubble Says(string text)
    {
        var words = Bubble.Speech(text, 262, 29);
        (words.TailFrom, words.TailLength) = (new(.5f, 0), 34);
        return words;
    }

    /// <summary>
    /// The first row uses columns 0 to 3. The three larger plates below stand 1.08 columns apart
    /// around 1.5, the middle of that row, so their columns are fractions.
    /// </summary>
    void AddPlates()
    {
        Plate(0, 0, "+6", new BlockButton(Tone.Leaf, "Take"), "1h 20m", ("bread", 0, 0, 140));
        Plate(1, 0, "+10", new BlockButton(Tone.Leaf, "Watch") { Icon = "video" }, "", ("teapot", 0, 0, 150));
        Plate(2, 0, "+20", new BlockButton(Tone.Plum) { Icon = "cash", Price = "4" }, "", ("sandwich", 0, 0, 150));
        Plate(3, 0, "+60", new BlockButton(Tone.Plum) { Icon = "cash", Price = "10" }, "", ("sandwich", -34, -22, 126), ("appleJuice", 44, -12, 118), ("apple", 8, 34, 92));
        Plate(.42f, 1, "+150", new BlockButton(Tone.Plum) { Icon = "cash", Price = "22" }, "", ("mushroomPie", -30, -26, 134), ("lemonade", 52, -22, 118), ("cheese", -40, 36, 88), ("strawberry", 26, 38, 84));
        Plate(1.5f, 1, "+400", new BlockButton(Tone.Honey, "$2.99"), "", ("picnic", 0, -12, 204));
        Plate(2.58f, 1, "+1,000", new BlockButton(Tone.Honey, "$5.99"), "", ("strawberryCake", 64, -52, 130), ("picnic", -26, -12, 204), ("sandwich", 66, 34, 100));
    }

    /// <summary>
    /// Column and row give the middle of the plate on the blanket, and the food is placed from that
    /// middle, to the right and down. Column 1.5 gives x = 166 + 447 = 613, exactly half of
    /// BlanketWidth. Row 1 gives y = 492, so its button ends at 492 + 168 + 38 = 698, still on the
    /// blanket of 730.
    /// </summary>
    void Plate(float column, int row, string energy, BlockButton button, string time, params ReadOnlySpan<(string Icon, float X, float Y, float Size)> food)
    {
        float x = 166 + column * 298, y = 130 + row * 362, width = row == 0 ? PlateSize : LargePlate;
        // A radius of half the width makes the square a circle. The inner one keeps to the same
        // rule with .36 and .72 of the width.
        var plate = Shape(new PlateShape(Palette.White, width / 2) { HasShadow = true, Line = (Palette.Biscuit, 4) });
        plate.Add(Shape(new PlateShape(Palette.Butter.Fade(.55f), width * .36f) { Line = (Palette.Biscuit, 3) }).Around(width / 2, width / 2, width * .72f, width * .72f));
        foreach (var (icon, right, down, size) in food)
            plate.Add(Icons.Image(icon, size).Around(width / 2 + right, width / 2 + down));
        _blanket.Add(plate.Around(x, y, width, width));
        // The pill overlaps the plate's lower rim: its middle is 96 below the plate's, and the rim
        // is 103 or 118 below. So it is added after the plate.
        _blanket.Add(new Pill(50, new Amount("expeditionEnergy", energy, 30)).Around(x, y + 96));
        button.FontSize = 34;
        _blanket.Add(button.Around(x, y + 168, 220, 76));
        // An empty time means that the offer has no waiting time to show, and the label is left
        // out.
        if (time != "")
            _blanket.Add(new Pill(40, new TimeLabel(time, Palette.Cocoa, 24)) { Color = Tone.Honey.Light }.Around(x + 62, y - 88));
    }
}
