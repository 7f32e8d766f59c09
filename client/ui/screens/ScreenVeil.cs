namespace Corvane.Gui;

/// <summary>Darkens the blurred world behind a large screen. Fades in and out with the screen.</summary>
public sealed class ScreenVeil : UIComponent
{
    public ScreenVeil()
    {
        this.In(Anchor.Fill);
        With = [new Image { Color = Palette.Dim.Fade(.35f), TakesPointers = false }, new FadingPart()];
    }
}
