namespace Corvane.Gallery;

/// <summary>Whether somebody likes it here.</summary>
public sealed class GuestBookPage : GamePage
{
    [Template("Gallery/Services/Guest book")]
    public static async Task<GuestBookPage> Create()
    {
        await SampleGame.StartAsync();
        // Else nobody would read what bothers players, and the book had no page for it.
        AppVersion.App.SupportPage = "https://help.invalid";
        return new();
    }

    protected override void Fill() => Add("What players think of the game", Line(new BlockButton(Tone.Leaf, "Ask") { FontSize = 32, Clicked = () => ScreenController.Screen<RateUsScreen>().Show().Forget(), Rect = { Size = new(300, 84) } }));
}
