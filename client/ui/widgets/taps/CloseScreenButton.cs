namespace Corvane.Gui;

/// <summary>A click closes the screen that it is part of.</summary>
public sealed class CloseScreenButton : UIComponent, IPointerClick
{
    public void OnPointerClick(PointerEvent e)
    {
        Object.GetAbove<UIScreen>()?.Close();
        // A button beside it clicks by itself.
        if (Object.Get<Button>() == null)
            SoundConfig.C.defaultButtonClick.PlayOnceInUI();
    }
}
