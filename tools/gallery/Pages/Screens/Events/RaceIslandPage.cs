/*
 * Shows the same spot on the land in two states: the race running, with planes around the island,
 * or still to come, with the island covered. Running and Soon each prepare a sign and give it to
 * the constructor, which hangs it up and adds the controls at the edge. Create then brings in the
 * land and sets the models on it.
 */
namespace Corvane.Gallery;

/// <summary>The island in the bay where the games live, and the events at the edge of the screen.</summary>
public sealed class RaceIslandPage : ScreenPage
{
    /// <summary>
    /// Used both for the island and for the bubble above it, which keeps the two together.
    /// </summary>
    static readonly Vector2 Island = new(-12.6f, 15.4f);

    RaceIslandPage(string race, UIComponent sign, float height)
    {
        Hang(new Bubble(sign) { Padding = new(22, 20, 30, 20), TailLength = 28 }, Island.X, Island.Y, height);
        AddCounters();
        // How far the next award of today's article is.
        AddOccasion(0, "newsLine", "1", Lettering.Plain("6/10", 24));
        AddOccasion(1, "riverLantern", "", new TimeLabel("3d 4h", Palette.Cocoa));
        AddOccasion(2, "hydroplane1", "", new TimeLabel(race, Palette.Cocoa));
        AddOccasion(3, "wagonLarge", "!", new TimeLabel("23:41", Palette.Cocoa));
        AddMenu();
    }

    [Template("Gallery/Screens: Events/Island")]
    public static Task<RaceIslandPage> Running()
    {
        var words = new Panel { With = [new Column { Gap = 4, Align = new(0, .5f), FitsWidth = true, FitsHeight = true }], Children = [Lettering.Plain("The River Race", 38), Lettering.Plain("Ready for take-off!", 28, Tone.Leaf.Ink)] };
        var sign = new Panel { With = [new Row { Gap = 16, Align = new(.5f) }], Children = [Face("ocean", 0x7CC7BE, 50), words] };
        return Create(new("1d 14h", sign, 4.7f), "raceIsland", ("hydroplane1", -7.6f, 17.2f), ("hydroplane3", -16.2f, 18.6f));
    }

    [Template("Gallery/Screens: Events/Island soon")]
    public static Task<RaceIslandPage> Soon()
    {
        var sign = new Panel { With = [new Row { Gap = 12, Align = new(.5f) }], Children = [Icons.Inline("hydroplane1", 120), new TimeLabel("3h 20m", Palette.Cocoa, 38)] };
        return Create(new("3h 20m", sign, 2.5f), "coveredIsland");
    }

    static async Task<RaceIslandPage> Create(RaceIslandPage page, string island, params (string Model, float X, float Y)[] planes)
    {
        // The land comes first, then the island and the planes, one after another, since they are
        // placed on it. Soon names no planes, so its loop has nothing to do.
        await Over(LandPage.Look(-12.2f, 14.4f, 12, -1.35f, -.7f, ("hydroplane1", "")), page);
        await page.Stand(island, Island);
        foreach (var (model, x, y) in planes)
            await page.Stand(model, new Vector2(x, y));
        return page;
    }
}
