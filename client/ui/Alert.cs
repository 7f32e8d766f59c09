namespace Corvane.Gui;

/// <summary>Tells the player about errors that stop the game, when its own screens may not work any more.</summary>
public static class Alert
{
    /// <param name="title">What it is about.</param>
    /// <param name="message">What happened, and what the player can do.</param>
    /// <param name="okText">On the button.</param>
    /// <param name="callback">The player pressed that button, and didn't ask for help.</param>
    public static async Task AlertWithSupport(LString title, LString message, LString okText, Action? callback = null)
    {
        await App.Platform.AskAsync(title.ToString(), message.ToString(), okText.ToString());
        callback?.Invoke();
    }
}
