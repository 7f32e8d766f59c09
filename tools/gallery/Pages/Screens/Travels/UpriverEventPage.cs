/*
 * Draws the window of an expedition for a fixed score: a river map with six lanterns, a boat at
 * the player's place, and the rewards of the next lantern. The score and the list of stages decide
 * which lanterns are reached, and At turns a score into a fraction of the river. The map shape
 * turns such fractions into points, so that lanterns and boat follow the same line. The
 * constructor fills the window, and Create adds the land and the figure, which have to be loaded.
 */
namespace Corvane.Gallery;

/// <summary>An expedition that runs for some days: its map, which gets its colours on the way, with a reward at every lantern.</summary>
public sealed class UpriverEventPage : UpriverPage
{
    const int Score = 325;
    const float MapLeft = 232, MapTop = 34, MapWidth = 1366, MapHeight = 496;

    /// <summary>
    /// Scores at which the lanterns are reached. They have to rise, because At takes the first one
    /// above the score as the next.
    /// </summary>
    static readonly int[] Stages = [60, 140, 250, 400, 580, 800];

    readonly StallWindow _window = new("Upriver", StallWindow.Events);
    /// <summary>
    /// The shape is fitted to the size at which AddMap places it, so that its points match the
    /// drawn river. The cast gives back the type that has At.
    /// </summary>
    readonly RiverMapShape _map = (RiverMapShape)new RiverMapShape(At(Score)).For(new(MapWidth, MapHeight));

    UpriverEventPage()
    {
        Veil();
        AddPurse();
        Put(_window, Anchor.Center, 0, -66);
        AddMap();
        AddStart();
    }

    [Template("Gallery/Screens: Travels/Upriver event")]
    public static async Task<UpriverEventPage> Create()
    {
        var page = new UpriverEventPage();
        await page.AddCamp();
        page._window.Content.Add(new Figure(await LoadFigure("jeff"), 480).OnFoot(150, 716));
        return page;
    }

    /// <summary>Lanterns stand at equal distances, whatever lies between them.</summary>
    static float At(int score)
    {
        int next = Array.FindIndex(Stages, stage => stage > score);
        // No stage lies above the score, so the boat is at the end of the river.
        if (next < 0)
            return 1;
        int from = next == 0 ? 0 : Stages[next - 1];
        // A score of 325 lies between 250 and 400, so next is 3 and the result is (3 + 75 / 150) /
        // 6, about .583. The cast keeps the fraction, which a division of whole numbers would cut
        // to 0.
        return (next + (score - from) / (float)(Stages[next] - from)) / Stages.Length;
    }

    void AddMap()
    {
        var map = Shape(_map);
        for (int i = 0; i < Stages.Length; i++)
        {
            var foot = _map.At((i + 1f) / Stages.Length);
            // With 325 points the first three lanterns are reached. The last one is lit and glows
            // although it isn't reached, as the speech in AddStart says.
            bool isReached = Score >= Stages[i], isLast = i == Stages.Length - 1;
            float size = isLast ? 236 : 172;
            if (isReached || isLast)
                map.Add(Tinted("fx-glow", size * 1.5f, Color.Hex(0xFFC24A).Fade(.8f)).Around(foot.X, foot.Y - size * .74f));
            map.Add(Icons.Image(isReached || isLast ? "beaconLit" : "beacon", size).Around(foot.X, foot.Y - size * .5f));
            if (isReached)
            {
                map.Add(Badge.Check(22).Around(foot.X + 46, foot.Y - 142));
                // A reached lantern has a check mark instead of a reward and a number.
                continue;
            }
            map.Add(Icons.Image(isLast ? "harvestChest" : "gift", isLast ? 126 : 94).Around(foot.X + (isLast ? -66 : 26), foot.Y - 14));
            map.Add(new Pill(42, Lettering.Plain($"{Stages[i]}", 28)).Around(foot.X, foot.Y + 40));
        }
        var here = _map.At(At(Score));
        map.Add(Icons.Image("boat", 116).Around(here.X, here.Y - 4));
        var count = new Bubble(new Amount("footprints", $"{Score}", 34)) { Padding = new(16, 9), TailLength = 22, Color = Tone.Honey.Light };
        map.Add(count.Over(here.X, here.Y - 46));
        _window.Content.Add(map.At(MapLeft, MapTop, MapWidth, MapHeight));
        _window.Content.Add(new Pill(52, new TimeLabel("2d 4h", Palette.Cocoa, 30)) { Color = Tone.Honey.Light }.At(MapLeft + 40, MapTop - 22));
        _window.Content.Add(new RoundButton(Tone.Sky, "help", 30).At(MapLeft + MapWidth - 84, MapTop - 26));
    }

    void AddStart()
    {
        _window.Content.Add(Bubble.Speech("The last one burns already. Nobody lives there.", 430, 30).At(316, 600));
        var next = Shape(new WellShape(Palette.Butter, Palette.Biscuit, 28));
        next.Add(Lettering.Plain("Next lantern", 28, Palette.Mocha).Around(170, 34));
        float x = 74;
        foreach (var (icon, amount) in new[] { ("expeditionEnergy", "20"), ("money", "600"), ("cash", "3") })
        {
            next.Add(new Amount(icon, amount, 32).Around(x, 88));
            x += icon == "expeditionEnergy" ? 110 : 106;
        }
        _window.Content.Add(next.At(806, 584, 350, 132));
        _window.Content.Add(new BlockButton(Tone.Leaf, "Set off", 28) { Icon = "boat", FontSize = 48 }.At(1190, 590, 404, 120));
    }

    static Image Tinted(string icon, float size, Color color)
    {
        var image = Icons.Image(icon, size);
        image.Color = color;
        return image;
    }
}
