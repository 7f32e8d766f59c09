namespace Corvane.Gui;

/// <summary>Closes the screen that contains its object when the object is clicked.</summary>
public sealed class CloseScreenButton : UIComponent, IPointerClick
{
    public void OnPointerClick(PointerEvent e)
    {
        Object.GetAbove<UIScreen>()?.Close();
        // A button on the same object already plays the sound.
        if (Object.Get<Button>() == null)
            SoundConfig.C.defaultButtonClick.PlayOnceInUI();
    }
}
