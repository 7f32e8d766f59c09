namespace Corvane.Gallery;

/// <summary>Ray's newsreel can be seen at two places: at the news board of the town, and at the right of the screen for a while.</summary>
public sealed class NewsBoardPage : ScreenPage
{
    const float X = -4.2f, Y = -2;

    NewsBoardPage()
    {
        AddCounters();
        AddMenu();
        AddWish(0, "ted", 0xF6D08A, isDone: true);
        AddWish(1, "lily", 0xC9E6A8, "2/3");
        AddOccasion(0, "seasonPoint", "3", new TimeLabel("12d", Palette.Cocoa, 26));
        AddOccasion(1, "plane", "", new TimeLabel("2d 4h", Palette.Cocoa, 26));
        // What it brings, and how long it is there.
        var offer = AddOccasion(2, "video", "!", new Amount("money", "+40", 26));
        Put(offer, new Pill(40, new TimeLabel("14:20", Palette.Cocoa, 26)) { Color = Tone.Honey.Light }, Middle(Anchor.Bottom), 0, -50);
    }

    [Template("Gallery/Screens: Services/News board")]
    public static async Task<NewsBoardPage> Create()
    {
        var page = await Over(LandPage.Look(X, Y, 8, -.9f, 0, ("sam", "")), new NewsBoardPage());
        await page.Stand("ray", new Vector2(X + 1.45f, Y + .2f), 1.1f, -40, movement: "wave");
        await page.Stand("citizen4", new Vector2(X - .5f, Y + 1.1f), 1, 160, movement: "idle");
        page.Choose("newsBoard");
        var pin = new Pin("video", 60);
        pin.Show(Pin.State.Ready);
        pin.Add(new Pill(46, new Amount("brick", "+2", 30)).Around(152, 86));
        page.Hang(pin, X, Y, 1.75f);
        return page;
    }
}
