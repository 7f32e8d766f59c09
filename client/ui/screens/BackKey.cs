namespace Corvane.Gui;

/// <summary>Decides what the back key, which is Escape on a keyboard, does on a screen.</summary>
static class BackKey
{
    /// <summary>Lets the screen handle the key, or does the same as a click on its close button or, if it has none, outside the screen.</summary>
    /// <returns>False if the key does nothing on this screen.</returns>
    public static bool Press(UIScreen screen)
    {
        if (screen is IBackButtonCustomHandler custom)
            return custom.HandleBackClick();
        if (FindCloseAction(screen) is not { } close)
            return screen.popupHider.TryClickOutside();
        SoundConfig.C.defaultButtonClick.PlayOnceInUI();
        close();
        return true;
    }

    /// <summary>Returns what a click on the close button does, or null if the player can't click one.</summary>
    static Action? FindCloseAction(UIScreen screen)
    {
        if (screen.Object.GetBelow<CloseScreenButton>() is { IsRunning: true })
            return screen.Close;
        if (screen.Object.GetBelow<IWindow>() is { } window)
            return window.Closing;
        // Large screens without a window have a close button in their corner.
        foreach (var button in screen.Object.AllBelow<RoundButton>())
            if (button is { IsCross: true, Interactable: true })
                return button.Clicked;
        return null;
    }
}
