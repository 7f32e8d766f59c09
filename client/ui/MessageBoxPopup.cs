using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>A short message or question: <c>if (await MessageBoxPopup.ShowYesNo(Sure) == MessageBoxPopup.ButtonIds.Ok) …</c></summary>
public sealed class MessageBoxPopup : UIScreen<MessageBoxPopup.ButtonIds>, IScreenSetup<LString>, IScreenSetup<MessageBoxPopup.Data>
{
    const float Width = 800, TextWidth = 690, Top = 86, Gap = 56, ButtonHeight = 100, Bottom = 54;

    readonly Popup _popup = new("", Width, 400);
    readonly Label _text = Lettering.Sentence("", 34);
    readonly BlockButton _ok = new(Tone.Leaf, radius: 28) { FontSize = 38 }, _cancel = new(Tone.Milk, radius: 28) { FontSize = 38 };
    Mode _mode;
    bool _outsideClickEnabled;

    public MessageBoxPopup()
    {
        _text.Align = new(.5f);
        _text.Rect.Anchor = Anchor.Top;
        _text.Rect.Position = new(0, -Top);
        _ok.Clicked = () => CloseWithResult(ButtonIds.Ok);
        _cancel.Clicked = () => CloseWithResult(ButtonIds.Cancel);
        _popup.Closing = () => CloseWithResult(Dismissed);
        _popup.Content.Object.AddChild(_text);
        _popup.Content.Object.AddChild(new Panel
        {
            With = [new Row { Gap = 30, Align = new(.5f) }],
            Rect = { Anchor = Anchor.Bottom, Size = new(Width - 60, ButtonHeight), Position = new(0, 28) },
            Children = [_cancel, _ok],
        });
        Children = [_popup];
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
    ButtonIds Dismissed => _mode == Mode.YesNo ? ButtonIds.Cancel : ButtonIds.Ok;

    /// <summary>Until the player has read it.</summary>
    public static Task ShowMessage(LString message) => ScreenController.Screen<MessageBoxPopup>().Show(message).WaitForClose();

    public static Task<ButtonIds> ShowOk(LString message, LString? okText = null, LString? title = null, bool outsideClick = true) =>
        Ask(new(message) { okText = okText, title = title, outsideClick = outsideClick });

    public static Task<ButtonIds> ShowDialog(LString message, LString? okText = null, LString? cancelText = null, LString? title = null, bool outsideClick = false) =>
        Ask(new(message) { mode = Mode.YesNo, okText = okText, cancelText = cancelText, title = title, outsideClick = outsideClick });

    public static Task<ButtonIds> ShowYesNo(LString message, LString? title = null, bool outsideClick = false) => ShowDialog(message, GlobalKeys.Yes, GlobalKeys.No, title, outsideClick);

    public Task Setup(LString message) => Setup(new Data(message) { outsideClick = true });

    public Task Setup(Data data)
    {
        (_mode, _outsideClickEnabled) = (data.mode, data.outsideClick);
        _popup.Board.Localized(data.title ?? GlobalKeys.Attention);
        _text.Localized(data.message);
        _ok.Localized(data.okText ?? GlobalKeys.Ok);
        _cancel.Localized(data.cancelText ?? GlobalKeys.Cancel);
        _cancel.Object.Active = _mode == Mode.YesNo;
        _ok.Rect.Size = _cancel.Rect.Size = new(_mode == Mode.YesNo ? 330 : 400, ButtonHeight);

        float height = _text.Measure(TextWidth).Y;
        _text.Rect.Size = new(TextWidth, height);
        _popup.Rect.Size = new(Width, Top + height + Gap + ButtonHeight + Bottom);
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

    static Task<ButtonIds> Ask(Data data) => ScreenController.Screen<MessageBoxPopup>().Show(data).WaitForResult<MessageBoxPopup, ButtonIds>();

    /// <summary>What the box says. Texts that are missing are the usual ones.</summary>
    public sealed record Data(LString message)
    {
        public LString? title { get; init; }
        public Mode mode { get; init; }
        public LString? okText { get; init; }
        public LString? cancelText { get; init; }

        /// <summary>A tap beside the box closes it.</summary>
        public bool outsideClick { get; init; }
    }
}
