namespace Corvane.Gui.Spending;

/// <summary>Asks the player before diamonds are spent. Closes automatically when paying becomes pointless, such as when a waiting time is over.</summary>
/// <remarks>The result is true if the player agrees.</remarks>
public sealed class ApprovePurchaseScreen : UIScreen<bool>, IScreenSetup<ApprovePurchaseScreen.CashSpendData>
{
    /// <summary>The minimum time that must be left until <see cref="CashSpendData.timeout"/> when the player pays.</summary>
    static readonly Duration LastMoment = new(2);

    static readonly Lkey FinishNow = "Finish now?";
    static readonly Lkey SpendCash = "Spend diamonds?";
    static readonly Lkey ComesByItself = "Ready by itself in";
    static readonly Lkey Price = "Price";
    static readonly Lkey DontAsk = "Don't ask again";
    static readonly Lkey Wait = "Wait";
    static readonly Lkey Finish = "Finish";

    readonly Popup _popup = new("", 860, 600) { Rect = { Position = new(0, -110) } };
    readonly Label _words = Lettering.Plain("", 32, Palette.Mocha).Centred(), _figure = Lettering.Plain("", 72);
    readonly BlockButton _wait = new(Tone.Milk, radius: 30)
    {
        FontSize = 38,
        Rect = { Anchor = Anchor.BottomLeft, Position = new(56, 32), Size = new(240, 108) }
    };
    CashSpendData _data;
    Timer? _timer;

    public ApprovePurchaseScreen()
    {
        _popup.Closing = Close;
        _wait.Clicked = Close;
        SpendButton.Clicked = () => Spend().Forget();
        _words.Align = new(0, .5f);
        var stage = new Panel
        {
            With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 30 }, TakesPointers = false }],
            Rect = { Anchor = Anchor.Top, Position = new(0, -78), Size = new(730, 220) },
            Children = [Icons.Image("cash", 190).Around(130, 110), _words.At(262, 28, 440, 80), _figure.At(262, 106)],
        };
        var ask = Lettering.Plain("", 28).Localized(DontAsk);
        _popup.Content.Add(
            stage, ask.In(Anchor.BottomLeft, new(74, 0, 0, 186)), DontAskButton.In(Anchor.BottomRight, new(0, 0, 74, 174)), _wait, SpendButton);
        // Lisa looks over the upper edge of the popup.
        Children = [new Panel { With = [new FadingPart()], Rect = { Position = new(0, 300), Size = new(440) }, Children = [Icons.Image("lisa", 440)] }, _popup];
    }

    /// <summary>Describes the payment that the player should approve.</summary>
    /// <param name="timeout">The time at which the screen closes, because paying is pointless then. <see cref="Timestamp.Null"/> if there is none.</param>
    /// <param name="isSpeedup">Whether the player pays to end a waiting time. The price then falls until <paramref name="timeout"/>.</param>
    public readonly record struct CashSpendData(int cashValue, Timestamp timeout, bool isSpeedup, SpeedupType speedupType);

    public BlockButton SpendButton { get; } = new(Tone.Plum, radius: 30)
    {
        Icon = "cash",
        FontSize = 44,
        Rect = { Anchor = Anchor.BottomRight, Position = new(-56, 32), Size = new(460, 108) }
    };

    /// <summary>Whether the game should spend diamonds without asking from now on.</summary>
    public Switch DontAskButton { get; } = new();

    /// <summary>Whether the screen may be unloaded to save memory. It always stays loaded, because it opens often.</summary>
    public override bool Releasable => false;

    bool HasTimeout => !_data.timeout.IsNull;

    bool IsSpeedup => HasTimeout && _data.isSpeedup;

    public Task Setup(CashSpendData data)
    {
        _data = data;
        DontAskButton.IsOn = false;
        _popup.Board.Localized(IsSpeedup ? FinishNow : SpendCash);
        _words.Localized(IsSpeedup ? ComesByItself : Price);
        _wait.Localized(IsSpeedup ? Wait : GlobalKeys.Cancel);
        SpendButton.Localized(IsSpeedup ? Finish : GlobalKeys.Buy);
        SpendButton.Glyph = IsSpeedup ? "speedUp" : null;
        _figure.Text = SpendButton.Price = $"{data.cashValue:N0}";
        ShowTime();
        Timer.SetTimeout(ref _timer, Close, HasTimeout && !data.timeout.Passed ? data.timeout : null);
        return Task.CompletedTask;
    }

    protected internal override Task OnClose()
    {
        _timer?.Stop();
        _timer = null;
        return base.OnClose();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(VornSchedule.EachSecond(ShowTime));
    }

    void ShowTime()
    {
        if (!IsSpeedup || _data.timeout.Passed)
            return;
        _figure.Text = _data.timeout.TimeLeft.GetFormatter().Countdown;
        SpendButton.ShowSpeedupCost(SharedUtils.GetSpeedupCashCost(_data.timeout, _data.speedupType));
    }

    async Task Spend()
    {
        bool isInTime = !HasTimeout || _data.timeout.TimeLeft > LastMoment, isLast = DontAskButton.IsOn;
        CloseWithResult(isInTime);
        if (isInTime && isLast)
            await new Status.UpdateCashConfirmSettings { cashSpendConfirm = false };
    }
}
