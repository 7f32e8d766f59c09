using Corvane.Network;
using Corvane.Services;
using ButtonCode = Corvane.MobileNative.ButtonCode;

namespace Corvane.Gui.Network;

/// <summary>Tells the player about errors that stop the game, even if its screens don't work. If help is available, each message has a button for it.</summary>
/// <remarks>The first button only closes the message. The caller must do what its text says, such as restarting the game.</remarks>
public static class Alert
{
    /// <summary>Stands for a missing error code. The codes themselves aren't negative.</summary>
    public const int noErrorTypeMessageCode = -1;

    /// <summary>The answer with which the player asks for help.</summary>
    public const ButtonCode Help = ButtonCode.No;

    static readonly Lkey helpButton = ("UI.SettingsScreen.HelpButton", "Help & support");
    static readonly Lkey FatalError = "The game can't go on";

    /// <summary>Shows a message and waits for the player's answer.</summary>
    /// <param name="message">What has happened, and what the player can do.</param>
    /// <param name="callback">Called when the message closes, unless the player asks for help.</param>
    /// <param name="errorCode">Added to the message, so that players can tell it to the support.</param>
    /// <returns>The player's answer, which can be <see cref="Help"/>.</returns>
    public static async Task<ButtonCode> AlertWithSupport(
        LString title, LString message, LString? okText = null, Action? callback = null, int errorCode = noErrorTypeMessageCode, Exception? exception = null)
    {
        string text = errorCode == noErrorTypeMessageCode ? $"{message}" : $"{message} [{errorCode}]";
        string ok = $"{okText ?? GlobalKeys.Ok}";
        var help = FindHelp(text, exception);
        var answer = new CallbackAwaitable<ButtonCode>();
        if (help != null)
            MobileNative.Confirm($"{title}", text, ok, $"{helpButton}", answer.Callback);
        else
            MobileNative.Alert($"{title}", text, ok, answer.Callback);
        var code = await answer;
        LogAnswer(code, exception);
        if (code == Help && help != null)
            await help();
        else
            callback?.Invoke();
        return code;
    }

    /// <summary>Shows a message again and again until the player gives a final answer. A request for help usually isn't one.</summary>
    /// <param name="mustRepeat">Returns whether the message must appear again after an answer.</param>
    public static async Task AlertWithSupportUntil(
        LString title, LString message, Func<ButtonCode, bool> mustRepeat, LString? okText = null, Action? callback = null, Exception? exception = null)
    {
        while (true)
        {
            var answer = await AlertWithSupport(title, message, okText, callback, exception: exception);
            if (!mustRepeat(answer))
                return;
            await Wait.RealSeconds(1);
        }
    }

    /// <summary>Shows the message for an error code.</summary>
    /// <param name="errorCode">The value of an <see cref="ErrorType"/>.</param>
    public static Task ShowAlertWithSupport(int errorCode, Exception? exception = null)
    {
        // Unlike in ErrorType, the codes 1000, 2000 and 3000 belong to the range before.
        var (title, message) = errorCode switch
        {
            > 1000 and <= 2000 => (GlobalKeys.DisconnectTitle, GlobalKeys.DisconnectMessage),
            > 2000 and <= 3000 => (GlobalKeys.TechnicalDifficultiesTitle, GlobalKeys.TechnicalDifficultiesMessage),
            _ => (GlobalKeys.SystemErrorTitle, GlobalKeys.SystemErrorMessage),
        };
        return AlertWithSupport(title, message, GlobalKeys.Restart, errorCode: errorCode, exception: exception);
    }

    /// <summary>Shows the message for an unexpected error. Its cause is unknown, so the message only repeats the title.</summary>
    public static Task AlertWithFatalError(Exception exception) => AlertWithSupport(FatalError, FatalError, GlobalKeys.Restart, exception: exception);

    /// <summary>Returns what the help button does: testers send a bug report, and players open the help page. Null if there is no help.</summary>
    static Func<Task>? FindHelp(string text, Exception? exception)
    {
        if (!AppVersion.IsRelease && BugReports.Current is { } reports)
            return () => Guard.RunAsync(() => reports.Send(text));
        return HelpshiftSupport.IsAvailable ? () => HelpshiftSupport.ShowFAQ(exception) : null;
    }

    static void LogAnswer(ButtonCode code, Exception? exception)
    {
        string details = exception == null ? "" : $"; Exception: {exception.GetType().Name} {exception.Message}\n{SharedUtils.GetStackTrace(exception)}";
        Log.Info($"AlertWithSupport: code={code} main-thread={VornSchedule.IsMainClientThread}{details}");
    }
}
