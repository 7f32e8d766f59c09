using Corvane.Kit;

namespace Corvane.Gui.Story;

/// <summary>A line on black while time passes in a story. It goes by itself, unless it was given no time.</summary>
public sealed class BlackScreen : UIScreen, IScreenSetup, IScreenSetup<BlackScreen.Data>, IScreenSetup<ShowBlackScreenStepData>
{
    const float FadeTime = .5f;

    static readonly Lkey defaultMessage = "Some time later...";

    readonly Label _textField = Lettering.Plain("", 54, Palette.White).Centred(1.3f);
    readonly CanvasGroup _canvasGroup;
    Data _data = Data.Default;

    public BlackScreen()
    {
        _canvasGroup = Object.GetOrAdd<CanvasGroup>();
        _textField.Rect.Anchor = Anchor.Fill;
        _textField.Rect.Margins = new(180, 60);
        Children = [new Image { Color = Color.Black, Rect = { Anchor = Anchor.Fill, Margins = 0 } }, _textField];
    }

    /// <param name="message">What it says.</param>
    /// <param name="duration">None: whoever opens it closes it.</param>
    public sealed record Data(Lkey message, Duration duration)
    {
        public static Data Default { get; } = new(defaultMessage, Duration.Seconds(2));
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Full;

    public Task Setup() => Setup(Data.Default);

    public Task Setup(Data data)
    {
        // A copy of its own: an earlier opening may still wait to close what shows the same.
        _data = data with { };
        _textField.Localized(data.message);
        // What is shown already isn't opened once more.
        if (active)
            CloseInTime();
        return Task.CompletedTask;
    }

    public Task Setup(ShowBlackScreenStepData data) => Setup(new Data(data.message, Duration.Seconds(data.duration)));

    /// <summary>It has its time, whatever is tapped.</summary>
    public override void OutsideClick() { }

    protected internal override async Task OnOpen()
    {
        await base.OnOpen();
        CloseInTime();
    }

    protected override Task PlayOpenAnim()
    {
        _canvasGroup.Alpha = 0;
        return _canvasGroup.FadeTo(1, FadeTime).InRealTime().Ended;
    }

    protected override Task PlayCloseAnim() => _canvasGroup.FadeTo(0, FadeTime).InRealTime().Ended;

    void CloseInTime()
    {
        if (_data.duration != Duration.Zero)
            Close(_data).Forget();
    }

    /// <summary>When its time is up, unless it has been opened anew meanwhile.</summary>
    async Task Close(Data shown)
    {
        await shown.duration;
        if (!IsDestroyed && opened && ReferenceEquals(_data, shown))
            await ScreenController.Instance.Dismiss(this);
    }
}
