/*
 * Builds a still picture of a town scene: wishes, occasions, a menu, a news card and speech
 * bubbles over a shore with people on it. The constructor puts everything on the screen that needs
 * no waiting, and Create then awaits the people on the shore. As the constructor is private, a
 * page is obtained through Create, which returns it only when the people are there.
 */
namespace Corvane.Gallery;

/// <summary>A tale begins in the town itself: people stand around what it is about.</summary>
public sealed class TaleScenePage : LowRiverPage
{
    /// <summary>
    /// Both the figure in Create and the speech bubble in AddTale take their place from this cell,
    /// so moving it moves the two together.
    /// </summary>
    static readonly Vector2 Meylin = new(-4.5f, 12.2f);

    TaleScenePage() : base(new(-7.2f, 8.6f), 9.4f)
    {
        AddCounters();
        AddWish(0, "lisa", 0xF6D08A, "", isDone: true);
        AddWish(1, "sam", 0xBFE0F5, "2/3");
        Put(AddOccasion(0, "riverGate", "", new TimeLabel("3:41:12", Palette.Cocoa)), Badge.Check(20), Middle(Anchor.TopRight), -6, -12);
        AddOccasion(1, "beaconLit", "", new TimeLabel("2d 4h", Palette.Cocoa));
        AddMenu();
        AddNews();
        AddTale();
    }

    [Template("Gallery/Screens: Travels/Tale scene")]
    public static async Task<TaleScenePage> Create()
    {
        var page = new TaleScenePage();
        await page.AddShore("riverGate", ("meylin", Meylin.X, Meylin.Y, 30, "talk"), ("ray", -7.7f, 13, 150, "idle"), ("eric", -8.8f, 12, 110, "idle"), ("lisa", -10.9f, 10.4f, -20, "idle"), ("lily", -5.6f, 13.1f, 170, "wave"), ("zazoza", -6.4f, 12, 20, "idle"), ("ted", -9.6f, 9.9f, -30, "idle"));
        return page;
    }

    void AddNews()
    {
        var news = Shape(new BlockShape(Palette.Card with { Lip = Tone.Honey.Lip }, 32, 8) { Ring = Tone.Honey.Face });
        news.Add(Face("eric", 0x9CD3EE, 56).At(18, 8), Lettering.Plain("New task", 26, Tone.Honey.Ink).At(148, 18), Lettering.Plain("Measure how deep it was", 34).At(148, 56));
        Screen.Add(news.At(56, 880, 610, 128));
    }

    void AddTale()
    {
        // The fill and the text are set separately and have to agree: 23 / 60 is about .38.
        var bar = new Bar(Tone.Honey, 40) { Value = .38f, Text = "23/60" };
        bar.Rect.Size = new(210, 40);
        Screen.Add(new Bubble(new Panel { With = [new Row { Gap = 10, Align = new(.5f) }], Children = [Icons.Inline("gateLetter", 72), bar] }) { Padding = new(18, 14), TailLength = 26 }.Over(GateFoot.X, GateFoot.Y - 345));
        var meylin = Seen(Meylin);
        Screen.Add(Bubble.Speech("Item one: the river is missing. Item two: a door.", 450, 30).At(meylin.X + 74, meylin.Y - 168));
    }
}
