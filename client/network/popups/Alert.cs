using Corvane.Network;
using Corvane.Services;
using ButtonCode = Corvane.MobileNative.ButtonCode;

namespace Corvane.Gui.Network;

/// <summary>Tells the player about errors that stop the game, when its own screens may not work any more. Where there is somebody who helps, each alert leads to them, too.</summary>
public static class Alert
{
    /// <summary>The message has no number that players could tell the support.</summary>
    public const int noErrorTypeMessageCode = -1;

    /// <summary>Seconds between two alerts that say the same.</summary>
    const float RepeatDelay = 1;

    static readonly Lkey helpButton = ("UI.SettingsScreen.HelpButton", "Help & support");
    static readonly Lkey FatalError = "The game can't go on";

    /// <param name="title">What it is about.</param>
    /// <param name="message">What happened, and what the player can do.</param>
    /// <param name="okText">On the first button.</param>
    /// <param name="callback">The player didn't ask for help.</param>
    /// <param name="errorCode">Stands after the message.</param>
    /// <param name="exception">For the log, and for those who help.</param>
    public static async Task<ButtonCode> AlertWithSupport(
        LString title, LString message, LString? okText = null, Action? callback = null, int errorCode = noErrorTypeMessageCode, Exception? exception = null)
    {
        string text = errorCode > noErrorTypeMessageCode ? $"{message} [{errorCode}]" : message.ToString();
        var answer = new CallbackAwaitable<ButtonCode>();
        string ok = (okText ?? GlobalKeys.Ok).ToString();
        var reports = AppVersion.IsRelease ? null : BugReports.Current;
        if (reports != null || HelpshiftSupport.IsAvailable)
            MobileNative.Confirm(title.ToString(), text, ok, helpButton.ToString(), answer.Callback);
        else
            MobileNative.Alert(title.ToString(), text, ok, answer.Callback);
        var code = await answer;
        LogAnswer(code, exception);
        if (code == ButtonCode.No && reports != null)
            await Send(reports, text);
        else if (code == ButtonCode.No)
            await HelpshiftSupport.ShowFAQ(exception);
        else
            callback?.Invoke();
        return code;
    }

    /// <summary>Says the same again and again while the condition holds for the answer.</summary>
    public static async Task AlertWithSupportUntil(LString title, LString message, Func<ButtonCode, bool> condition, LString? okText = null, Action? callback = null, Exception? exception = null)
    {
        while (condition(await AlertWithSupport(title, message, okText, callback, exception: exception)))
            await Wait.RealSeconds(RepeatDelay);
    }

    /// <summary>The words that go with an error of the connection.</summary>
    /// <param name="errorCode">See <see cref="ErrorType"/>.</param>
    public static Task ShowAlertWithSupport(int errorCode, Exception? exception = null)
    {
        var (title, message) = errorCode switch
        {
            > 1000 and <= 2000 => (GlobalKeys.DisconnectTitle, GlobalKeys.DisconnectMessage),
            > 2000 and <= 3000 => (GlobalKeys.TechnicalDifficultiesTitle, GlobalKeys.TechnicalDifficultiesMessage),
            _ => (GlobalKeys.SystemErrorTitle, GlobalKeys.SystemErrorMessage),
        };
        return AlertWithSupport(title, message, GlobalKeys.Restart, errorCode: errorCode, exception: exception);
    }

    public static Task AlertWithFatalError(Exception exception) => AlertWithSupport(FatalError, FatalError, GlobalKeys.Restart, exception: exception);

    /// <summary>The game goes on also without a way to the developers.</summary>
    static async Task Send(BugReports reports, string text)
    {
        try
        {
            await reports.Send(text);
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
        }
    }

    static void LogAnswer(ButtonCode code, Exception? exception)
    {
        string details = exception == null ? "" : $"; Exception: {exception.GetType().Name} {exception.Message}\n{SharedUtils.GetStackTrace(exception)}";
        Log.Info($"AlertWithSupport: code={code} main-thread={VornSchedule.IsMainClientThread}{details}");
    }
}
