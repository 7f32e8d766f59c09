namespace Corvane.Gui.Spending;

/// <summary>Asks the player before diamonds are spent. Closes automatically when paying becomes pointless, such as when a waiting time is over.</summary>
/// <remarks>The result is true if the player agrees in time.</remarks>
public sealed class ApprovePurchaseScreen : UIScreen<bool>, IScreenSetup<ApprovePurchaseScreen.CashSpendData>
{
    /// <summary>The time before the timeout in which a click no longer pays, because the request would arrive too late.</summary>
    static readonly Duration LastMoment = Duration.Seconds(2);

    static readonly Lkey FinishNow = "Finish now?";
    static readonly Lkey SpendCash = "Spend diamonds?";
    static readonly Lkey ComesByItself = "Ready by itself in";
    static readonly Lkey Price = "Price";
    static readonly Lkey DontAsk = "Don't ask again";
    static readonly Lkey Wait = "Wait";
    static readonly Lkey Finish = "Finish";

    static readonly Edges ButtonMargins = new(56, 32);

    readonly Popup _popup = new("", 860, 600) { Rect = { Position = new(0, -110) } };

    /// <summary>The remaining waiting time or, if the player doesn't pay to end a wait, the price. The caption above it says which.</summary>
    readonly Label _value = Lettering.Plain("", 72), _caption = Lettering.Plain("", 32, Palette.Mocha).LeftAligned(24, 1.1f);
    readonly BlockButton _refuse = new(Tone.Milk, radius: 30) { FontSize = 38 };
    CashSpendData _data;

    public ApprovePurchaseScreen()
    {
        _popup.Closing = Close;
        _refuse.Clicked = Close;
        SpendButton.Clicked = () => Spend().Forget();
        var stage = new Panel { With = [(WellShape.Butter with { Radius = 30 }).Drawn()] };
        stage.Add(Icons.Image("cash", 190).On(Anchor.Left, 130));
        stage.Add(new Column { Children = [_caption.Sized(440, 76), _value] }.In(Anchor.TopLeft, new(262, 30, 0, 0)));
        _popup.Content.Add(
            stage.Sized(730, 220).In(Anchor.Top, 78),
            Lettering.Plain("", 28).Localized(DontAsk).In(Anchor.BottomLeft, new(74, 186)),
            DontAskButton.In(Anchor.BottomRight, new(74, 174)),
            _refuse.Sized(240, 108).In(Anchor.BottomLeft, ButtonMargins),
            SpendButton.Sized(460, 108).In(Anchor.BottomRight, ButtonMargins));
        // Lisa looks over the upper edge of the popup.
        var lisa = new Panel { With = [new FadingPart()], Children = [Icons.Image("lisa", 440)] };
        Children = [lisa.Sized(440, 440).On(Anchor.Center, y: 300), _popup];
        FollowWhileEnabled(() => VornSchedule.EachSecond(ShowTimeLeft));
    }

    /// <summary>Describes the payment that the player should approve.</summary>
    /// <param name="timeout">The time at which the screen closes, because paying is pointless then. <see cref="Timestamp.Null"/> if there is none.</param>
    /// <param name="isSpeedup">Whether the player pays to end the wait until <paramref name="timeout"/>, which is set then. The price falls meanwhile.</param>
    /// <param name="speedupType">The price table for that waiting time.</param>
    public readonly record struct CashSpendData(int cashValue, Timestamp timeout, bool isSpeedup, SpeedupType speedupType);

    public BlockButton SpendButton { get; } = new(Tone.Plum, radius: 30) { Icon = "cash", FontSize = 44 };

    /// <summary>Whether the game should spend diamonds without asking from now on.</summary>
    public Switch DontAskButton { get; } = new();

    /// <summary>Whether the screen may be unloaded to save memory. It always stays loaded, because it opens often.</summary>
    public override bool Releasable => false;

    public Task Setup(CashSpendData data)
    {
        _data = data;
        DontAskButton.IsOn = false;
        var (title, caption, refuse, spend) =
            data.isSpeedup ? (FinishNow, ComesByItself, Wait, Finish) : (SpendCash, Price, GlobalKeys.Cancel, GlobalKeys.Buy);
        _popup.Board.Localized(title);
        _caption.Localized(caption);
        _refuse.Localized(refuse);
        SpendButton.Localized(spend);
        SpendButton.Glyph = data.isSpeedup ? "speedUp" : null;
        _value.Text = SpendButton.Price = $"{data.cashValue:N0}";
        ShowTimeLeft();
        CloseAt(data.timeout.IsActive ? data.timeout : null);
        return Task.CompletedTask;
    }

    /// <summary>Shows the remaining time instead of the price, and on the button the current price for ending it. Does nothing if there is no wait.</summary>
    void ShowTimeLeft()
    {
        if (!_data.isSpeedup || _data.timeout.Passed)
            return;
        _value.Text = _data.timeout.TimeLeft.GetFormatter().Countdown;
        SpendButton.ShowSpeedupCost(SharedUtils.GetSpeedupCashCost(_data.timeout, _data.speedupType));
    }

    async Task Spend()
    {
        // A click that comes too late counts as a refusal.
        bool isInTime = _data.timeout.IsNull || _data.timeout.TimeLeft > LastMoment;
        bool stopsAsking = DontAskButton.IsOn;
        CloseWithResult(isInTime);
        if (isInTime && stopsAsking)
            await new Status.UpdateCashConfirmSettings { cashSpendConfirm = false };
    }
}
