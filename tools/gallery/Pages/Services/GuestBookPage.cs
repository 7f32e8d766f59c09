namespace Corvane.Gallery;

/// <summary>Opens the screen that asks whether players like the game.</summary>
public sealed class GuestBookPage : GamePage
{
    [Template("Gallery/Services/Guest book")]
    public static async Task<GuestBookPage> Create()
    {
        await SampleGame.StartAsync();
        // Players can write complaints only if the game has the address of a support page.
        AppVersion.App.SupportPage = "https://help.invalid";
        return new();
    }

    protected override void Fill() =>
        Add("What players think of the game", Line(new BlockButton(Tone.Leaf, "Ask")
        {
            FontSize = 32,
            Clicked = () => ScreenController.Screen<RateUsScreen>().Show().Forget(),
            Rect = { Size = new(300, 84) }
        }));
}
