namespace Corvane.Gui.Story;

/// <summary>Shows a text on black while time passes in the story. Closes automatically, unless the duration is zero.</summary>
public sealed class BlackScreen : UIScreen, IScreenSetup, IScreenSetup<BlackScreen.Data>, IScreenSetup<ShowBlackScreenStepData>, IModalScreen
{
    const float FadeTime = .5f;

    static readonly Lkey defaultMessage = "Some time later...";

    readonly Label _textField = Lettering.Plain("", 54, Palette.White).Centred(1.3f);
    readonly CanvasGroup _canvasGroup;
    Data _data = Data.Default;

    public BlackScreen()
    {
        _canvasGroup = Object.GetOrAdd<CanvasGroup>();
        Children = [new Image { Color = Color.Black }.In(Anchor.Fill), _textField.In(Anchor.Fill, new(180, 60))];
    }

    /// <param name="duration">The time after which the screen closes automatically. With zero, the caller has to close it.</param>
    public sealed record Data(Lkey message, Duration duration)
    {
        public static Data Default { get; } = new(defaultMessage, Duration.Seconds(2));
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Full;

    public Task Setup() => Setup(Data.Default);

    public Task Setup(Data data)
    {
        // Each call needs its own copy: Close recognizes by the reference whether the screen was set up again.
        _data = data with { };
        _textField.Localized(data.message);
        // If the screen is open already, OnOpen isn't called, so start the countdown here.
        if (active)
            CloseInTime();
        return Task.CompletedTask;
    }

    public Task Setup(ShowBlackScreenStepData data) => Setup(new Data(data.message, Duration.Seconds(data.duration)));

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

    /// <summary>Closes the screen after its duration, unless it has been set up again in the meantime.</summary>
    async Task Close(Data shown)
    {
        await shown.duration;
        if (!IsDestroyed && opened && ReferenceEquals(_data, shown))
            await ScreenController.Instance.Dismiss(this);
    }
}
