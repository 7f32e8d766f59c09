namespace Corvane.Gui.Story;

/// <summary>Shows a text on black while time passes in the story. Closes automatically, unless its duration is zero.</summary>
public sealed class BlackScreen : UIScreen, IScreenSetup, IScreenSetup<BlackScreen.Data>, IScreenSetup<ShowBlackScreenStepData>, IModalScreen
{
    const float FadeTime = .5f;

    static readonly Lkey defaultMessage = "Some time later...";

    readonly Label _textField = Lettering.Plain("", 54, Palette.White).Centred(1.3f);
    readonly CanvasGroup _canvasGroup;
    readonly Timer _countdown;
    Duration _duration;

    public BlackScreen()
    {
        _canvasGroup = Object.GetOrAdd<CanvasGroup>();
        // This also closes screens that have opened in front of this one.
        _countdown = new(() => ScreenController.Instance.Dismiss(this).Forget());
        Own(_countdown.Stop);
        Children = [new Image { Color = Color.Black }.In(Anchor.Fill), _textField.In(Anchor.Fill, new(180, 60))];
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Full;

    public Task Setup() => Setup(Data.Default);

    public Task Setup(ShowBlackScreenStepData data) => Setup(new Data(data.message, Duration.Seconds(data.duration)));

    public Task Setup(Data data)
    {
        _textField.Localized(data.message);
        _duration = data.duration;
        _countdown.Stop();
        // If the screen is already on top, this setup isn't followed by OnOpen.
        if (active)
            StartCountdown();
        return Task.CompletedTask;
    }

    protected internal override async Task OnOpen()
    {
        await base.OnOpen();
        StartCountdown();
    }

    protected override Task PlayOpenAnim()
    {
        _canvasGroup.Alpha = 0;
        return _canvasGroup.FadeTo(1, FadeTime).InRealTime().Ended;
    }

    protected override Task PlayCloseAnim() => _canvasGroup.FadeTo(0, FadeTime).InRealTime().Ended;

    void StartCountdown()
    {
        if (!_duration.IsZero)
            _countdown.SetInterval(_duration, count: 1);
    }

    /// <param name="duration">The game time after which the screen closes automatically. With zero, the caller has to close it.</param>
    public sealed record Data(Lkey message, Duration duration)
    {
        public static Data Default { get; } = new(defaultMessage, Duration.Seconds(2));
    }
}
