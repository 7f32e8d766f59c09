namespace Corvane.Gui;

/// <summary>Shows a short message or question: <c>bool isSure = await MessageBoxPopup.ShowYesNo(Sure) == MessageBoxPopup.ButtonIds.Ok;</c></summary>
/// <remarks>Don't use it during a tutorial: the player can't answer unless the current step allows it.</remarks>
public sealed class MessageBoxPopup : UIScreen<MessageBoxPopup.ButtonIds>, IScreenSetup<LString>, IScreenSetup<MessageBoxPopup.Data>
{
    /// <summary>Opens message boxes one after another, because they all use the same popup.</summary>
    static readonly PerRun<OperationQueue> Waiting = new(() => new());

    readonly Question _question;
    readonly BlockButton _ok = new(Tone.Leaf, radius: 28), _cancel = new(Tone.Milk, radius: 28);
    bool _outsideClickEnabled;
    ButtonIds _dismissed; // The result if the player uses the close button or the game closes the popup.

    public MessageBoxPopup()
    {
        _question = new(_cancel, _ok);
        _ok.Clicked = () => CloseWithResult(ButtonIds.Ok);
        _cancel.Clicked = () => CloseWithResult(ButtonIds.Cancel);
        _question.Popup.Closing = () => CloseWithResult(_dismissed);
        Children = [_question.Popup];
    }

    /// <summary>Ok is the green button, Cancel the pale one or a click outside. The close button returns <see cref="Data.dismissed"/>.</summary>
    public enum ButtonIds
    {
        Ok = 0,
        Cancel = 1,
    }

    /// <summary>Whether the popup shows a message with only the green button, or a question with both.</summary>
    public enum Mode
    {
        Ok = 0,

        YesNo = 1,
    }

    public override bool Releasable => false; // The popup is needed often, so it stays in memory.

    /// <summary>Shows a message with the usual title and button.</summary>
    public static Task ShowMessage(LString message) => Ask(new(message) { outsideClick = true });

    /// <summary>Shows a message. By default, the title and button are the usual ones. Returns Cancel only after a click outside.</summary>
    public static Task<ButtonIds> ShowOk(LString message, LString? okText = null, LString? title = null, bool outsideClick = true) =>
        Ask(new(message) { okText = okText, title = title, outsideClick = outsideClick });

    /// <summary>Asks a question. By default, the green button says OK and the pale one Cancel.</summary>
    public static Task<ButtonIds> ShowDialog(
        LString message, LString? okText = null, LString? cancelText = null, LString? title = null, bool outsideClick = false) =>
        Ask(new(message) { mode = Mode.YesNo, okText = okText, cancelText = cancelText, title = title, outsideClick = outsideClick });

    /// <summary>Asks a question that the player answers with yes or no. Returns Ok for yes.</summary>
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
        return Waiting.Value.AddIndependent(() => ScreenController.Screen<MessageBoxPopup>().Show(data).WaitForResult<MessageBoxPopup, ButtonIds>());
    }

    public Task Setup(LString message) => Setup(new Data(message) { outsideClick = true });

    public Task Setup(Data data)
    {
        _outsideClickEnabled = data.outsideClick;
        _dismissed = data.dismissed ?? (data.mode == Mode.YesNo ? ButtonIds.Cancel : ButtonIds.Ok);
        _question.Popup.Board.Localized(data.title ?? GlobalKeys.Attention);
        _question.Text.Localized(data.message);
        _ok.Localized(data.okText ?? GlobalKeys.Ok);
        _cancel.Localized(data.cancelText ?? GlobalKeys.Cancel);
        _cancel.Object.Active = data.mode == Mode.YesNo;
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
        // The base method has reset the result to Ok. That would be the answer if the game closed the popup before the player does.
        SetResultInternal(_dismissed);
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
