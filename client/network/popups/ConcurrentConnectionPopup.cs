namespace Corvane.Gui.Network;

/// <summary>Tells the player that the same profile was opened on another device. The game stops here.</summary>
public sealed class ConcurrentConnectionPopup : CriticalPopup
{
    static readonly Lkey Header = "Playing elsewhere";
    static readonly Lkey Message = "Your town was opened on another device. To play here, close the game there and start this one again.";

    public ConcurrentConnectionPopup() : base(hasCat: true) { }

    protected override Task ShowInternal()
    {
        SetTexts(Header, Message);
        ScreenController.Fade.FadeOut().Forget();
        // Stop the clock, or the world behind the popup would continue to move.
        App.Clock.Scale = 0;
        GameRun.Current.Own(() => App.Clock.Scale = 1);
        return base.ShowInternal();
    }
}
