namespace Corvane.Gui.Story;

/// <summary>Shows a text on black while time passes in the story. Closes automatically, unless the duration is zero.</summary>
public sealed class BlackScreen : UIScreen, IScreenSetup, IScreenSetup<BlackScreen.Data>, IScreenSetup<ShowBlackScreenStepData>, IModalScreen
{
    const float FadeTime = .5f;

    static readonly Lkey defaultMessage = "Some time later...";

    readonly Label _textField = Lettering.Plain("", 54, Palette.White).Centred(1.3f);
    readonly CanvasGroup _canvasGroup;

    /// <summary>The countdown to the end of the duration. Each call of <c>New</c> interrupts the previous countdown.</summary>
    readonly InterruptibleProcess _countdown = new();

    Duration _duration;

    public BlackScreen()
    {
        _canvasGroup = Object.GetOrAdd<CanvasGroup>();
        Children = [new Image { Color = Color.Black }.In(Anchor.Fill), _textField.In(Anchor.Fill, new(180, 60))];
    }

    /// <param name="duration">The game time after which the screen closes automatically. With zero, the caller has to close it.</param>
    public sealed record Data(Lkey message, Duration duration)
    {
        public static Data Default { get; } = new(defaultMessage, Duration.Seconds(2));
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Full;

    public Task Setup() => Setup(Data.Default);

    public Task Setup(ShowBlackScreenStepData data) => Setup(new Data(data.message, Duration.Seconds(data.duration)));

    public Task Setup(Data data)
    {
        _textField.Localized(data.message);
        _duration = data.duration;
        _countdown.New();
        // Usually, OnOpen follows and starts the countdown. But if the screen is open already, only its setup is repeated.
        if (active)
            CloseInTime().Forget();
        return Task.CompletedTask;
    }

    protected internal override async Task OnOpen()
    {
        await base.OnOpen();
        CloseInTime().Forget();
    }

    protected override Task PlayOpenAnim()
    {
        _canvasGroup.Alpha = 0;
        return _canvasGroup.FadeTo(1, FadeTime).InRealTime().Ended;
    }

    protected override Task PlayCloseAnim() => _canvasGroup.FadeTo(0, FadeTime).InRealTime().Ended;

    /// <summary>Closes the screen when its duration has passed, unless it was set up again or closed in the meantime.</summary>
    async Task CloseInTime()
    {
        if (_duration == Duration.Zero)
            return;
        var countdown = _countdown.New();
        await _duration;
        if (!countdown.interrupted && !IsDestroyed && opened)
            await ScreenController.Instance.Dismiss(this);
    }
}
