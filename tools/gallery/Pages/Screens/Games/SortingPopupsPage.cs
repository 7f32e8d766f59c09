/*
 * Puts three windows next to each other over a veiled view of the land. Create loads the figure
 * first, and the constructor then opens each window with AddPopup and hands its paper to the
 * method that fills it. These methods place things relative to Inner, the width inside the frame,
 * and keep no state of their own. The windows are 592 wide and 30 apart, at 42, 664 and 1286,
 * which leaves 42 free on either side of the screen.
 */
namespace Corvane.Gallery;

/// <summary>What the sorting yard asks. Each window comes alone; here all are side by side.</summary>
public sealed class SortingPopupsPage : SortingPage
{
    const float Top = 146, Width = 592, Height = 886, Inner = Width - 28;

    SortingPopupsPage(Sprite avani)
    {
        Veil(.59f);
        AddGloves(AddPopup("Wash day", 42, Top, Width, Height, 42), avani);
        AddTea(AddPopup("Another cup?", 664, Top, Width, Height, 42));
        AddLeave(AddPopup("Leave the round?", 1286, Top, Width, Height, 42));
        Screen.Add(new Counter("cash", 186) { Text = "128", HasPlus = true }.At(1612, 12, 186, 64));
    }

    [Template("Gallery/Screens: Games/Sorting popups")]
    public static async Task<SortingPopupsPage> Create() => await Over(LandPage.Look(-7.5f, -3, 11), new SortingPopupsPage(await LoadFigure("avani")));

    /// <summary>Used gloves are washed: the next dry pair is the next round.</summary>
    static void AddGloves(Panel paper, Sprite avani)
    {
        const int pairs = 5;
        paper.Add(new Figure(avani, 436).OnFoot(Inner / 2, 706));
        // Sized to the same Inner by 26 at which it is drawn below. Its points are used as
        // distances from (0, 74), so the gloves would miss the line if the two sizes differed.
        var line = (WashingLineShape)new WashingLineShape(pairs).For(new(Inner, 26));
        paper.Add(Shape(line).At(0, 74, Inner, 26));
        for (int i = 0; i < pairs; i++)
        {
            // Runs from 0 for the first pair to 1 for the last, in steps of .25. The f keeps it
            // from being a whole-number division, and a single pair would divide 0 by 0.
            var (at, wet) = (line.At(i), i / (pairs - 1f));
            var gloves = Icons.Image("blastEnergy", 116);
            gloves.Color = Color.Lerp(Color.White, Color.Hex(0xA9CDEA), wet);
            paper.Add(gloves.Around(at.X, 74 + at.Y + 62));
            // Wetter pairs drip more: whole-number division gives 0, 1, 1, 2 and 2 drops from left
            // to right. A second drop hangs 24 further right and 16 lower.
            for (int drop = 0; drop < (i + 1) / 2; drop++)
            {
                var water = Icons.Image("fx-drop", 30);
                water.Color = Tone.Sky.Face;
                paper.Add(water.Around(at.X - 22 + drop * 24, 74 + at.Y + 124 + drop % 2 * 16));
            }
        }
        // Hangs under the first pair, the driest, as that is the one the time counts for.
        paper.Add(new Pill(46, new TimeLabel("12:40", Palette.Cocoa, 28)) { Color = Tone.Honey.Light }.Around(line.At(0).X + 18, 236));
        paper.Add(new BlockButton(Tone.Plum, "New pair", 28) { Icon = "cash", Price = "2", FontSize = 42 }.At(62, 712, Inner - 124, 112));
    }

    /// <summary>Later offers of a round: without a video, and before there are daily rewards.</summary>
    static void AddTea(Panel paper)
    {
        paper.Add(Face("avani", 0xF3A9B4, 62).At(40, 84), Bubble.Speech("The kettle is still warm.", 300, 32).At(206, 100));
        paper.Add(Shape(new BlockShape(Palette.Wood, 20, 10)).At(34, 420, Inner - 68, 36));
        for (int i = 0; i < 5; i++)
            paper.Add(Icons.Image("tea", 130).Around(90 + i * 76, 370));
        paper.Add(Lettering.Outlined("+5", 68, Tone.Honey.Ink, Tone.Honey.Light).Around(Inner - 84, 366));
        // The open goals of the truck in the window beside it, without the one that has 0 left.
        // Change both together.
        AddCrates(paper, 506, ("tin", 14), ("bandedBox", 6), ("pumpkin", 2));
        paper.Add(new BlockButton(Tone.Plum, "Buy", 28) { Icon = "cash", Price = "3", FontSize = 42 }.At(62, 712, Inner - 124, 112));
    }

    static void AddCrates(Panel paper, float y, params ReadOnlySpan<(string Icon, int Left)> goals)
    {
        // Centres the row: neighbours are 168 apart, so the first is half of that, 84, to the left
        // for each further crate. Three crates stand at 114, 282 and 450, and a single one in the
        // middle at 282.
        float x = Inner / 2 - (goals.Length - 1) * 84;
        foreach (var (icon, left) in goals)
        {
            var crate = new Crate(icon, 144);
            crate.ShowAmount(left);
            paper.Add(crate.Around(x, y + 74, 144, 147));
            x += 168;
        }
    }

    /// <summary>The truck waits with its doors open, as far as it is loaded.</summary>
    static void AddLeave(Panel paper)
    {
        var truck = Truck("Level 23", ("tin", 14), ("oldNews", 0), ("bandedBox", 6), ("pumpkin", 2));
        // Shrinks the truck to fit above the sentence: 520 by 824 becomes about 333 by 527.
        truck.Object.Scale = new(.64f);
        paper.Add(truck.Around(Inner / 2, 322, 520, 824));
        paper.Add(Lettering.Sentence("This round will be lost, and so will its gloves.", 30).Centred().Around(Inner / 2, 646, 470, 90));
        paper.Add(new BlockButton(Tone.Milk, "Leave", 28) { FontSize = 38 }.At(36, 712, 226, 112), new BlockButton(Tone.Leaf, "Stay", 28) { FontSize = 42 }.At(284, 712, Inner - 320, 112));
    }
}
