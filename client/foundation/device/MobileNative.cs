namespace Corvane;

/// <summary>Shows simple message boxes above everything else. They work even if no scene or profile is loaded.</summary>
/// <remarks>Only one message box is open at a time. A new one replaces it, and the callback of the old one is never called.</remarks>
public static class MobileNative
{
    /// <summary>The message box that hasn't been answered yet, or null.</summary>
    static MessageBox? s_current;

    /// <summary>The index of the pressed button. Each kind of message box has its own names for the same indices, so logs contain the numbers.</summary>
    public enum ButtonCode
    {
        /// <summary>The message box was closed by <see cref="MobileNative.Dismiss"/>, not by the player.</summary>
        Dismiss = -1,
        Ok = 0, Yes = 0, Accept = 0,
        No = 1, Neutral = 1,
        Decline = 2,
    }

    /// <summary>Answers message boxes automatically, for example in tests. Receives the title and the message. Null shows them to the player.</summary>
    public static Func<string, string, ButtonCode>? Script { get; set; }

    /// <summary>Whether a message box is open.</summary>
    public static bool IsAsking => s_current?.Dialog.Alive() != null;

    /// <summary>Returns whether the open message box will call this callback.</summary>
    public static bool Awaits(Action<ButtonCode> done) => s_current?.Done == done;

    public static void Alert(string title, string message, string ok, Action<ButtonCode>? done) =>
        Open(nameof(Alert), title, message, done, ("ok", ok));

    /// <summary>Shows a message and waits until the player has confirmed it. Never completes if another message box replaces this one.</summary>
    public static async Task<ButtonCode> Alert(string title, string message, string ok)
    {
        var answer = new CallbackAwaitable<ButtonCode>();
        Alert(title, message, ok, answer.Callback);
        return await answer;
    }

    public static void Confirm(string title, string message, string yes, string no, Action<ButtonCode>? done) =>
        Open(nameof(Confirm), title, message, done, ("yes", yes), ("no", no));

    public static void Dialog(string title, string message, string accept, string neutral, string decline, Action<ButtonCode>? done) =>
        Open(nameof(Dialog), title, message, done, ("accept", accept), ("neutral", neutral), ("decline", decline));

    /// <summary>Closes the open message box. Its callback receives <see cref="ButtonCode.Dismiss"/>.</summary>
    public static void Dismiss()
    {
        Log.Info($"MobileNative.Dismiss({(s_current?.Done == null ? "" : "callback")})");
        s_current?.Dialog.DestroyObject();
        Answer(ButtonCode.Dismiss);
    }

    /// <summary>Shows a message box in place of the current one, and logs it. The names of the method and of the buttons are only for the log.</summary>
    static void Open(string method, string title, string message, Action<ButtonCode>? done, params (string Name, string Text)[] buttons)
    {
        string buttonTexts = string.Concat(buttons.Select(button => $" {button.Name}=\"{button.Text}\""));
        Log.Info($"MobileNative.{method}({(done == null ? "" : "callback")}): title=\"{title}\" message=\"{message}\"{buttonTexts}");
        s_current?.Dialog.DestroyObject();
        s_current = new(done);
        Ask(s_current, title, message, [.. buttons.Select(button => button.Text)]).Forget();
    }

    /// <summary>Lets the player or the <see cref="Script"/> answer. Ignores the answer if the message box was replaced or dismissed.</summary>
    static async Task Ask(MessageBox messageBox, string title, string message, string[] buttons)
    {
        var code = Script?.Invoke(title, message) ?? (ButtonCode)await Choose(messageBox, title, message, buttons);
        if (messageBox == s_current)
            Answer(code);
    }

    /// <summary>Shows a message box and returns the index of the pressed button. Uses the system's dialog if the game's fonts can't be loaded.</summary>
    static async Task<int> Choose(MessageBox messageBox, string title, string message, string[] buttons)
    {
        bool hasFonts = await NativeDialog.CanBeShown();
        if (!hasFonts)
            return await App.Platform.AskAsync(title, message, buttons);
        // Another message box may have replaced this one while the fonts were loading.
        if (messageBox != s_current)
            return (int)ButtonCode.Dismiss;
        messageBox.Dialog = App.Scenes.Persistent.Add(new NativeDialog(title, message, buttons));
        return await messageBox.Dialog.Answer;
    }

    static void Answer(ButtonCode code)
    {
        // The message box ends before the call, because the callback may open the next one.
        var callback = Utils.Take(ref s_current)?.Done;
        if (callback == null)
            return;
        Log.Info($"MobileNative.Callback(send): code={(int)code}");
        Guard.Run(callback, code);
    }

    /// <summary>A message box, from the request to show it until its answer. Its dialog appears a little later, because fonts may have to be loaded.</summary>
    sealed class MessageBox(Action<ButtonCode>? done)
    {
        public Action<ButtonCode>? Done => done;
        public NativeDialog? Dialog { get; set; }
    }
}
