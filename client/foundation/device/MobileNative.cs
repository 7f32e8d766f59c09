namespace Corvane;

/// <summary>Shows simple message boxes above everything else. They work even if no scene or profile is loaded.</summary>
/// <remarks>Only one message box is open at a time. A new one replaces it, and the callback of the old one is never called.</remarks>
public static class MobileNative
{
    static Action<ButtonCode>? s_callback;
    static NativeDialog? s_dialog;

    /// <summary>The number of the last message box. Answers to earlier ones are ignored.</summary>
    static int s_questions;

    public enum ButtonCode
    {
        /// <summary>The message box was closed by <see cref="MobileNative.Dismiss"/>, not by the player.</summary>
        Dismiss = -1,
        Ok = 0,
        Yes = 0,
        Accept = 0,
        No = 1,
        Neutral = 1,
        Decline = 2,
    }

    /// <summary>Answers message boxes automatically, for example in tests. Receives the title and the message. Null shows them to the player.</summary>
    public static Func<string, string, ButtonCode>? Script { get; set; }

    /// <summary>Whether a message box is open.</summary>
    public static bool IsAsking => s_dialog.Alive() != null;

    /// <summary>Returns whether the open message box will call this callback.</summary>
    public static bool Awaits(Action<ButtonCode> done) => s_callback == done;

    public static void Alert(string title, string message, string ok, Action<ButtonCode>? done)
    {
        LogCall("Alert", done, ("title", title), ("message", message), ("ok", ok));
        Open(title, message, done, ok);
    }

    public static async Task<ButtonCode> Alert(string title, string message, string ok)
    {
        var answer = new CallbackAwaitable<ButtonCode>();
        Alert(title, message, ok, answer.Callback);
        return await answer;
    }

    public static void Confirm(string title, string message, string yes, string no, Action<ButtonCode>? done)
    {
        LogCall("Confirm", done, ("title", title), ("message", message), ("yes", yes), ("no", no));
        Open(title, message, done, yes, no);
    }

    public static void Dialog(string title, string message, string accept, string neutral, string decline, Action<ButtonCode>? done)
    {
        LogCall("Dialog", done, ("title", title), ("message", message), ("accept", accept), ("neutral", neutral), ("decline", decline));
        Open(title, message, done, accept, neutral, decline);
    }

    /// <summary>Closes the open message box. Its callback receives <see cref="ButtonCode.Dismiss"/>.</summary>
    public static void Dismiss()
    {
        LogCall("Dismiss", s_callback);
        s_questions++;
        s_dialog.DestroyObject();
        Answer(ButtonCode.Dismiss);
    }

    static void Open(string title, string message, Action<ButtonCode>? done, params string[] buttons)
    {
        s_dialog.DestroyObject();
        s_callback = done;
        Ask(++s_questions, title, message, buttons).Forget();
    }

    static async Task Ask(int question, string title, string message, string[] buttons)
    {
        var code = Script?.Invoke(title, message) ?? (ButtonCode)await Choose(question, title, message, buttons);
        if (question == s_questions)
            Answer(code);
    }

    /// <summary>Shows a message box and returns the index of the pressed button. Uses the system's dialog if the game's fonts can't be loaded.</summary>
    /// <param name="question">Identifies this message box, in case it is replaced or dismissed before it appears.</param>
    static async Task<int> Choose(int question, string title, string message, string[] buttons)
    {
        if (!await NativeDialog.CanBeShown())
            return await App.Platform.AskAsync(title, message, buttons);
        if (question != s_questions)
            return (int)ButtonCode.Dismiss;
        s_dialog = App.Scenes.Persistent.Add(new NativeDialog(title, message, buttons));
        return await s_dialog.Answer;
    }

    static void Answer(ButtonCode code)
    {
        if (s_callback is not { } callback)
            return;
        // This comes first, because the callback may open the next message box.
        s_callback = null;
        Log.Info($"MobileNative.Callback(send): code={(int)code}");
        Guard.Run(callback, code);
    }

    static void LogCall(string name, Action<ButtonCode>? callback, params (string name, string value)[] texts) =>
        Log.Info($"MobileNative.{name}({(callback == null ? "" : "callback")})" + (texts.Length > 0 ? ": " : "")
            + string.Join(" ", texts.Select(text => $"{text.name}=\"{text.value}\"")));
}
