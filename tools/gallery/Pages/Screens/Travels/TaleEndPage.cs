/*
 * Shows the last moment of a tale at dusk on the shore. The constructor only chooses the view and
 * the light. Create awaits the shore with the open gate and its people, then the lamp boats, and
 * calls AddRest for the remaining lights, the complete inscription and the panel with story, award
 * and bookmark.
 */
namespace Corvane.Gallery;

/// <summary>The end of a tale: the gate is open, all its words are found, and a bookmark tells where the next tale begins.</summary>
public sealed class TaleEndPage : LowRiverPage
{
    readonly BottomPanel _page = new("Shallow Water");

    TaleEndPage() : base(new(-5.7f, 11.2f), 10.6f)
    {
        Light = Dusk;
    }

    [Template("Gallery/Screens: Travels/Tale end")]
    public static async Task<TaleEndPage> Create()
    {
        var page = new TaleEndPage();
        await page.AddShore("riverGateOpen", ("meylin", -3.9f, 11.7f, 50, "wave"), ("ray", -9.3f, 12.1f, 130, "wave"), ("eric", -8.6f, 11.3f, 100, "idle"), ("lisa", -3, 11.2f, 40, "wave"), ("lily", -9.9f, 11.4f, 120, "wave"), ("zazoza", -4.9f, 12.2f, 20, "idle"));
        // This is a point on the screen, where y grows downwards: the light hangs 90 above the
        // foot of the gate and 20 to its left.
        page.AddLamp(page.GateFoot - new Vector2(20, 90), 560);
        await page.AddLampBoat(new(-6.9f, 12.4f), 1.15f, 190, 300);
        await page.AddLampBoat(new(-8.2f, 14.3f), 1.15f, 215, 300);
        await page.AddLampBoat(new(-5.4f, 14.6f), 1.15f, 170, 300);
        page.AddRest();
        return page;
    }

    void AddRest()
    {
        // Cells and heights, which Seen turns into points on the screen. The first is the cell of
        // the lantern post in LowRiverPage.Things, and the last two lie 1.46 to either side of the
        // gate at x = -6.4. If one of those moves, its light has to move too.
        foreach (var (lamp, height, size) in new[] { (new Vector2(-3.4f, 9.1f), 1.32f, 300), (new(-.6f, 9.5f), 1.9f, 380), (new(-12.1f, 9.1f), 1.9f, 380), (new(-7.86f, 10.6f), 2.95f, 260), (new(-4.94f, 10.6f), 2.95f, 260) })
            AddLamp(Seen(lamp, height), size);
        // Found is 1, so all letters shine. Without a count and rewards, the inscription keeps
        // only 60 free on each side, which leaves 1260 of 1380 for the words.
        Screen.Add(new Inscription(1380, 1, "", []).At(270, 36));
        _page.Rect.Size = new(1716, 306);
        Screen.Add(_page);
        // Done is the only way on.
        _page.Object.GetBelow<RoundButton>()!.Object.Active = false;
        var content = _page.Content;
        var story = Lettering.Sentence("Behind the gate lay the keeper's winter harbour: three boats, all dry. They went out the same evening.", 32);
        content.Add(story.At(42, 64, 560, 190));
        var award = Shape(new BlockShape(Palette.Card, 28, 8));
        award.Add(Icons.Image("shipMoonlight", 250).Around(118, 74), Lettering.Plain("Moonlight Sails", 36).At(236, 50), Lettering.Plain("For your first ship", 28, Palette.Mocha).At(236, 104));
        content.Add(award.At(636, 52, 550, 190));
        var next = Shape(new BookmarkShape(Tone.Sky));
        const string title = "The Lost Notes";
        // All is centred on 125, half of the bookmark's width of 250. The title's size is fitted
        // to 206, so a longer title gets smaller letters instead of running over the edge.
        next.Add(Lettering.Outlined("Next tale", 26, Tone.Sky.Ink).Around(125, 34), Lettering.Outlined(title, Placing.Fitting(title, 30, 206), Tone.Sky.Ink).Around(125, 74), Star(19, 116).Around(125, 142));
        content.Add(next.At(1214, -14, 250, 256));
        content.Add(new BlockButton(Tone.Leaf, "Done", 26) { FontSize = 42 }.At(1482, 140, 186, 100));
    }
}
