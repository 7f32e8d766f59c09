namespace Corvane;

/// <summary>Questions over everything, for when the game's own screens may not work: they need neither a scene nor a profile.</summary>
/// <remarks>One at a time. A new question takes the place of an open one, whose caller gets no answer any more.</remarks>
public static class MobileNative
{
    static Action<ButtonCode>? s_callback;
    static NativeDialog? s_dialog;

    /// <summary>The number of the latest question. Answers to others come too late.</summary>
    static int s_questions;

    public enum ButtonCode
    {
        /// <summary>Nobody pressed anything: the client itself took the question back.</summary>
        Dismiss = -1,
        Ok = 0,
        Yes = 0,
        Accept = 0,
        No = 1,
        Neutral = 1,
        Decline = 2,
    }

    /// <summary>Answers in the player's place, for runs that nobody watches. Gets title and message.</summary>
    public static Func<string, string, ButtonCode>? Script { get; set; }

    /// <summary>A question is on the screen.</summary>
    public static bool IsAsking => s_dialog.Alive() != null;

    /// <summary>The answer goes there.</summary>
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

    /// <summary>Takes the open question back.</summary>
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

    /// <summary>Without the game's fonts, as when its content is missing, the system has to ask.</summary>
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
        // First, because the callback may ask the next question.
        s_callback = null;
        Log.Info($"MobileNative.Callback(send): code={(int)code}");
        try
        {
            callback(code);
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
        }
    }

    static void LogCall(string name, Action<ButtonCode>? callback, params (string name, string value)[] texts) =>
        Log.Info($"MobileNative.{name}({(callback == null ? "" : "callback")})" + (texts.Length > 0 ? ": " : "")
            + string.Join(" ", texts.Select(text => $"{text.name}=\"{text.value}\"")));
}
