namespace Corvane.Gui;

/// <summary>Tells the player about errors that stop the game, when its own screens may not work any more.</summary>
public static class Alert
{
    static readonly Lkey HelpButton = ("UI.SettingsScreen.HelpButton", "HELP & SUPPORT");

    /// <param name="title">What it is about.</param>
    /// <param name="message">What happened, and what the player can do.</param>
    /// <param name="okText">On the button.</param>
    /// <param name="callback">The player pressed that button, and didn't ask for help.</param>
    public static async Task<MobileNative.ButtonCode> AlertWithSupport(LString title, LString message, LString okText, Action? callback = null)
    {
        var answer = new CallbackAwaitable<MobileNative.ButtonCode>();
        MobileNative.Confirm(title.ToString(), message.ToString(), okText.ToString(), HelpButton.ToString(), answer.Callback);
        var code = await answer;
        if (code == MobileNative.ButtonCode.No)
            await HelpshiftSupport.ShowFAQ();
        else
            callback?.Invoke();
        return code;
    }
}
