namespace Corvane.Gui;

/// <summary>Shows a short message or question: <c>bool isSure = await MessageBoxPopup.ShowYesNo(Sure) == MessageBoxPopup.ButtonIds.Ok;</c></summary>
/// <remarks>Don't use it during a tutorial: the player can't answer unless the current step allows it.</remarks>
public sealed class MessageBoxPopup : UIScreen<MessageBoxPopup.ButtonIds>, IScreenSetup<LString>, IScreenSetup<MessageBoxPopup.Data>
{
    static readonly PerRun<OperationQueue> s_questions = new(() => new());

    readonly Question _question;
    readonly BlockButton _ok = new(Tone.Leaf, radius: 28), _cancel = new(Tone.Milk, radius: 28);
    Mode _mode; // Whether the popup shows a message with one button or a question with two.
    bool _outsideClickEnabled; // Whether a click outside the popup closes it.
    ButtonIds? _dismissed;

    public MessageBoxPopup()
    {
        _question = new(_cancel, _ok);
        _ok.Clicked = () => CloseWithResult(ButtonIds.Ok);
        _cancel.Clicked = () => CloseWithResult(ButtonIds.Cancel);
        _question.Popup.Closing = () => CloseWithResult(Dismissed);
        Children = [_question.Popup];
    }

    public enum ButtonIds
    {
        Ok = 0,
        Cancel = 1,
    }

    public enum Mode
    {
        Ok = 0,

        YesNo = 1,
    }

    /// <summary>Always false, because the popup is needed often and stays in memory.</summary>
    public override bool Releasable => false;

    /// <summary>The result if the player uses the close button or the game closes the popup. By default, Cancel for questions and Ok for messages.</summary>
    ButtonIds Dismissed => _dismissed ?? (_mode == Mode.YesNo ? ButtonIds.Cancel : ButtonIds.Ok);

    public static Task ShowMessage(LString message) => Ask(new(message) { outsideClick = true });

    public static Task<ButtonIds> ShowOk(LString message, LString? okText = null, LString? title = null, bool outsideClick = true) =>
        Ask(new(message) { okText = okText, title = title, outsideClick = outsideClick });

    public static Task<ButtonIds> ShowDialog(
        LString message, LString? okText = null, LString? cancelText = null, LString? title = null, bool outsideClick = false) =>
        Ask(new(message) { mode = Mode.YesNo, okText = okText, cancelText = cancelText, title = title, outsideClick = outsideClick });

    public static Task<ButtonIds> ShowYesNo(LString message, LString? title = null, bool outsideClick = false) =>
        ShowDialog(message, GlobalKeys.Yes, GlobalKeys.No, title, outsideClick);

    /// <summary>Asks whether to do something that can't be undone. Returns true for the pale button, false for the green one and the close button.</summary>
    /// <param name="yes">The text of the pale button.</param>
    public static async Task<bool> ShowWarning(LString message, LString yes)
    {
        // The green button is the safe answer, so Ok means no, and Cancel means yes. Clicks outside stay disabled, because they would mean Cancel.
        var answer = await Ask(new(message) { mode = Mode.YesNo, okText = GlobalKeys.No, cancelText = yes, dismissed = ButtonIds.Ok });
        return answer == ButtonIds.Cancel;
    }

    /// <summary>Shows the popup and returns the player's answer. While another message box is open, it waits for that one to close.</summary>
    public static Task<ButtonIds> Ask(Data data)
    {
        var screens = ScreenController.Instance;
        // Close everything that covers the open message box, or the player couldn't answer it.
        if (screens.GetScreenNow<MessageBoxPopup>() is { opened: true } box && screens.Peek() != box)
            screens.Uncover(box).Forget();
        return s_questions.Value.AddIndependent(() => ScreenController.Screen<MessageBoxPopup>().Show(data).WaitForResult<MessageBoxPopup, ButtonIds>());
    }

    public Task Setup(LString message) => Setup(new Data(message) { outsideClick = true });

    public Task Setup(Data data)
    {
        _mode = data.mode;
        _outsideClickEnabled = data.outsideClick;
        _dismissed = data.dismissed;
        _question.Popup.Board.Localized(data.title ?? GlobalKeys.Attention);
        _question.Text.Localized(data.message);
        _ok.Localized(data.okText ?? GlobalKeys.Ok);
        _cancel.Localized(data.cancelText ?? GlobalKeys.Cancel);
        _cancel.Object.Active = _mode == Mode.YesNo;
        _question.Fit();
        return Task.CompletedTask;
    }

    public override void OutsideClick()
    {
        // The result is Cancel even if there is only an OK button, so that the caller can tell such a click from one on the button.
        if (_outsideClickEnabled)
            CloseWithResult(ButtonIds.Cancel);
    }

    protected internal override Task OnOpen()
    {
        var opening = base.OnOpen();
        // The game may close the popup before the player answers. Without this line, the answer would then be Ok.
        SetResultInternal(Dismissed);
        return opening;
    }

    /// <summary>The texts and buttons of a message box. Texts that are null are replaced with default ones.</summary>
    public sealed record Data(LString message)
    {
        public LString? title { get; init; }
        public Mode mode { get; init; }
        public LString? okText { get; init; }
        public LString? cancelText { get; init; }

        /// <summary>The result if the player uses the close button or the game closes the popup. Null uses Cancel for questions and Ok for messages.</summary>
        public ButtonIds? dismissed { get; init; }

        /// <summary>Whether a click outside the popup closes it. The result is then Cancel.</summary>
        public bool outsideClick { get; init; }
    }
}
