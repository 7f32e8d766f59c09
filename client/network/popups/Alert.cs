using Corvane.Network;
using Corvane.Services;
using ButtonCode = Corvane.MobileNative.ButtonCode;

namespace Corvane.Gui.Network;

/// <summary>Tells the player about errors that stop the game, even if its screens don't work. If help is available, each message has a button for it.</summary>
public static class Alert
{
    public const int noErrorTypeMessageCode = -1;

    /// <summary>The pause before <see cref="AlertWithSupportUntil"/> repeats its message, in seconds.</summary>
    const float RepeatDelay = 1;

    static readonly Lkey helpButton = ("UI.SettingsScreen.HelpButton", "Help & support");
    static readonly Lkey FatalError = "The game can't go on";

    /// <summary>Shows a message. If the player can get help, it has a second button for that.</summary>
    /// <param name="message">What has happened, and what the player can do.</param>
    /// <param name="callback">Called before the method returns, unless the player asks for help.</param>
    /// <param name="errorCode">Added to the message, so that players can tell it to the support.</param>
    public static async Task<ButtonCode> AlertWithSupport(
        LString title, LString message, LString? okText = null, Action? callback = null, int errorCode = noErrorTypeMessageCode, Exception? exception = null)
    {
        string text = errorCode > noErrorTypeMessageCode ? $"{message} [{errorCode}]" : message.ToString();
        var answer = new CallbackAwaitable<ButtonCode>();
        string ok = (okText ?? GlobalKeys.Ok).ToString();
        var help = FindHelp(text, exception);
        if (help != null)
            MobileNative.Confirm(title.ToString(), text, ok, helpButton.ToString(), answer.Callback);
        else
            MobileNative.Alert(title.ToString(), text, ok, answer.Callback);
        var code = await answer;
        LogAnswer(code, exception);
        if (code == ButtonCode.No && help != null)
            await help();
        else
            callback?.Invoke();
        return code;
    }

    /// <summary>Shows a message repeatedly, as long as the condition is true for the player's answer.</summary>
    /// <remarks>So the message can appear again after the player has asked for help. The callback is called after each other answer.</remarks>
    public static async Task AlertWithSupportUntil(
        LString title, LString message, Func<ButtonCode, bool> condition, LString? okText = null, Action? callback = null, Exception? exception = null)
    {
        while (true)
        {
            var answer = await AlertWithSupport(title, message, okText, callback, exception: exception);
            if (!condition(answer))
                return;
            await Wait.RealSeconds(RepeatDelay);
        }
    }

    /// <summary>Shows the message for an error code. Its button is labelled "Restart", but the caller must restart the game.</summary>
    /// <param name="errorCode">The value of an <see cref="ErrorType"/>.</param>
    public static Task ShowAlertWithSupport(int errorCode, Exception? exception = null)
    {
        // These ranges correspond to the groups in ErrorType.
        var (title, message) = errorCode switch
        {
            // Errors of the connection and the login
            > 1000 and <= 2000 => (GlobalKeys.DisconnectTitle, GlobalKeys.DisconnectMessage),
            // Refused requests
            > 2000 and <= 3000 => (GlobalKeys.TechnicalDifficultiesTitle, GlobalKeys.TechnicalDifficultiesMessage),
            _ => (GlobalKeys.SystemErrorTitle, GlobalKeys.SystemErrorMessage),
        };
        return AlertWithSupport(title, message, GlobalKeys.Restart, errorCode: errorCode, exception: exception);
    }

    public static Task AlertWithFatalError(Exception exception) => AlertWithSupport(FatalError, FatalError, GlobalKeys.Restart, exception: exception);

    /// <summary>Returns what the help button does: testers send a bug report, and players open the help page. Null if there is no help.</summary>
    static Func<Task>? FindHelp(string text, Exception? exception)
    {
        var reports = AppVersion.IsRelease ? null : BugReports.Current;
        if (reports != null)
            return () => Guard.RunAsync(() => reports.Send(text));
        return HelpshiftSupport.IsAvailable ? () => HelpshiftSupport.ShowFAQ(exception) : null;
    }

    static void LogAnswer(ButtonCode code, Exception? exception)
    {
        string details = exception == null ? "" : $"; Exception: {exception.GetType().Name} {exception.Message}\n{SharedUtils.GetStackTrace(exception)}";
        Log.Info($"AlertWithSupport: code={code} main-thread={VornSchedule.IsMainClientThread}{details}");
    }
}
