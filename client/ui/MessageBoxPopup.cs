using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>A short message or question: <c>if (await MessageBoxPopup.ShowYesNo(Sure) == MessageBoxPopup.ButtonIds.Ok) …</c></summary>
public sealed class MessageBoxPopup : UIScreen<MessageBoxPopup.ButtonIds>, IScreenSetup<LString>, IScreenSetup<MessageBoxPopup.Data>
{
    static readonly PerRun<OperationQueue> s_questions = new(() => new());

    readonly Question _question;
    readonly BlockButton _ok = new(Tone.Leaf, radius: 28), _cancel = new(Tone.Milk, radius: 28);
    Mode _mode;
    bool _outsideClickEnabled;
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
        /// <summary>One button.</summary>
        Ok = 0,

        /// <summary>Two buttons.</summary>
        YesNo = 1,
    }

    /// <summary>It is needed often.</summary>
    public override bool Releasable => false;

    /// <summary>A question that the player closes is answered with no.</summary>
    ButtonIds Dismissed => _dismissed ?? (_mode == Mode.YesNo ? ButtonIds.Cancel : ButtonIds.Ok);

    /// <summary>Until the player has read it.</summary>
    public static Task ShowMessage(LString message) => Ask(new(message) { outsideClick = true });

    public static Task<ButtonIds> ShowOk(LString message, LString? okText = null, LString? title = null, bool outsideClick = true) =>
        Ask(new(message) { okText = okText, title = title, outsideClick = outsideClick });

    public static Task<ButtonIds> ShowDialog(LString message, LString? okText = null, LString? cancelText = null, LString? title = null, bool outsideClick = false) =>
        Ask(new(message) { mode = Mode.YesNo, okText = okText, cancelText = cancelText, title = title, outsideClick = outsideClick });

    public static Task<ButtonIds> ShowYesNo(LString message, LString? title = null, bool outsideClick = false) => ShowDialog(message, GlobalKeys.Yes, GlobalKeys.No, title, outsideClick);

    /// <summary>Waits while another question is open: the player answers one at a time.</summary>
    public static Task<ButtonIds> Ask(Data data)
    {
        var screens = ScreenController.Instance;
        // The open question must be in reach.
        if (screens.GetScreenNow<MessageBoxPopup>() is { opened: true } box && screens.Peek() != box)
            screens.PopScreenTo(box).Forget();
        return s_questions.Value.AddIndependent(() => ScreenController.Screen<MessageBoxPopup>().Show(data).WaitForResult<MessageBoxPopup, ButtonIds>());
    }

    public Task Setup(LString message) => Setup(new Data(message) { outsideClick = true });

    public Task Setup(Data data)
    {
        (_mode, _outsideClickEnabled, _dismissed) = (data.mode, data.outsideClick, data.dismissed);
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
        if (_outsideClickEnabled)
            CloseWithResult(ButtonIds.Cancel);
    }

    protected internal override Task OnOpen()
    {
        var opening = base.OnOpen();
        // For whatever closes it without an answer. Nobody must have agreed to something by that.
        SetResultInternal(Dismissed);
        return opening;
    }

    /// <summary>What the box says. Texts that are missing are the usual ones.</summary>
    public sealed record Data(LString message)
    {
        public LString? title { get; init; }
        public Mode mode { get; init; }
        public LString? okText { get; init; }
        public LString? cancelText { get; init; }

        /// <summary>What it answers when the player closes it, if that isn't the usual.</summary>
        public ButtonIds? dismissed { get; init; }

        /// <summary>A tap beside the box closes it.</summary>
        public bool outsideClick { get; init; }
    }
}
