namespace Corvane.Gui.Story;

/// <summary>The card of a timed action. In the extra time after the deadline, the player can buy missing items for diamonds.</summary>
/// <remarks>The last chance is a timed action, too. It is offered near the end of a tale, again and again until no letter is missing.</remarks>
public sealed class TimepressActionViewState : TaleActionViewState
{
    /// <summary>The duration of the animation that counts up the number of items after a purchase, in seconds.</summary>
    const float BuyItemsTime = 1;

    static readonly Lkey Start = "I'll do it";
    static readonly Lkey TimeIsUp = "Now or never";
    static readonly Lkey LastChanceTip = "Each task brings letters, until none is missing.";

    static readonly Tone Urgent = new(Color.Hex(0xFFEFC4), Palette.White, Tone.Honey.Face, Palette.Cocoa),
        Last = new(Color.Hex(0xFFDCD2), Palette.White, Tone.Berry.Face, Palette.Cocoa);

    static readonly Flag Expiring = new("Expiring");

    static readonly AnimatorGraph Warning = new(
        new AnimatorState("Calm", new Clip<UIComponent>(0, static (pill, _) => pill.Rect.Shift = default)) { Next = { [Expiring] = "Warning" } },
        new AnimatorState("Warning", Motions.Hopping) { Loops = true, Next = { [!Expiring] = "Calm" } });

    readonly TimeLabel _time = new("", Palette.Cocoa, 28);
    readonly Pill _timePill;
    readonly NotifyMark _canCompleteNotify = new();
    readonly RoundButton _lastChanceHintButton;
    readonly MessageTooltip _lastChanceHint = new() { position = TooltipPosition.Left };

    /// <summary>Whether changes of the inventory update the cost and the buttons. False during a purchase, which animates the number of items itself.</summary>
    bool _canUpdateCompleteButtons = true;

    public TimepressActionViewState(TaleScreen screen) : base(screen, Urgent)
    {
        _timePill = new(46, _time);
        var animator = new Animator(Warning);
        _timePill.Object.Add(animator);
        timer = new()
        {
            TimerAnimator = animator,
            progressBar = new() { text = new LText(_time), format = ProgressBarFormat.Timer },
            With = [new Row { Align = new(.5f), FitsWidth = true }],
            Children = [_timePill],
            Rect = { Size = new(0, 46) }
        };
        startButton = new BlockButton(Tone.Honey) { FontSize = 38, IgnoresDoubleClicks = true, Clicked = OnClickStart }.Localized(Start);
        completeButtonCashState = new BlockButton(Tone.Plum)
        {
            FontSize = 38,
            Icon = "cash",
            IgnoresDoubleClicks = true,
            Clicked = () => OnCompleteForCash().Forget()
        };
        _lastChanceHintButton = new(Tone.Sky, "help", 22) { Clicked = OnLastChanceTip };
        AddButton(startButton);
        AddButton(completeButtonCashState);
        this.Add(timer.Around(912, 2), _canCompleteNotify, _lastChanceHintButton, _lastChanceHint);
    }

    enum Stage
    {
        /// <summary>The player hasn't accepted the action yet.</summary>
        Offered,

        /// <summary>The player has accepted the action. The button completes it, or offers the missing items.</summary>
        Accepted,

        /// <summary>The player has accepted the action, but items are still missing in the extra time. The button buys them for diamonds.</summary>
        Late,

        Completed,
        Expired,
    }

    public override TaleActionView.StateType Type => TaleActionView.StateType.Timepress;

    /// <summary>The button with which the player accepts the action. Only then can the action be completed.</summary>
    public BlockButton startButton { get; }

    public BlockButton completeButtonCashState { get; }

    public DisplayTimer timer { get; }

    /// <summary>What the card shows. While the screen opens, actions whose extra time is over already look expired.</summary>
    Stage CurrentStage => Progress switch
    {
        null or { Expired: true } => Stage.Expired,
        { CanExpireNow: true } when Screen.ShowReadyToExpireState => Stage.Expired,
        { Completed: true } => Stage.Completed,
        { Started: true } => CompleteForCash ? Stage.Late : Stage.Accepted,
        _ => Stage.Offered,
    };

    bool CompleteForCash => Progress is { } progress && (progress.CanExpireNow || progress.ExtraTime) && !Inventory.InstanceReadonly.Enough(progress.Cost!);

    public override void SetData(TaleActionData data)
    {
        _canUpdateCompleteButtons = true;
        base.SetData(data);
        var stage = CurrentStage;
        // The last chance counts as completed when it is no longer needed. If the player hasn't accepted it, its card keeps this button until it disappears.
        startButton.Object.Active = stage != Stage.Expired && Progress is { Started: false };
        bool isLast = data is LastChanceTaleActionData;
        Background.Shape = new BlockShape(isLast ? Last : Urgent, 30, 8);
        _lastChanceHintButton.Object.Active = isLast;
        UpdateNotify();
        bool isRunning = stage is Stage.Offered or Stage.Accepted or Stage.Late;
        timer.Object.Active = isRunning;
        if (isRunning)
            ShowTimer(isLast ? Tales.InstanceReadonly.progress!.lastChanceFinishTime : Progress!.finishTime, Progress!.duration);
    }

    public void UpdateCompleteButton()
    {
        if (!_canUpdateCompleteButtons || Progress is not { Completed: false })
            return;
        SetCost();
        UpdateNotify();
    }

    /// <summary>Animates the number of items that the player has, after the missing ones were bought.</summary>
    public async Task PlayBuyItemsAnim(int from)
    {
        if (Progress?.Cost is not [var wanted, ..] || costList.GetElement<TaleCostView>(0) is not { } view)
            return;
        await this.Animate(from, wanted.amount, BuyItemsTime, value => view.ShowCount((int)MathF.Round(value), wanted.amount), Ease.OutQuad).InRealTime().Ended;
    }

    protected override void Arrange(TaleCardLayout layout)
    {
        base.Arrange(layout);
        _canCompleteNotify.Around(layout.Button.Right - 8, layout.Button.Y + 6);
        _lastChanceHintButton.Around(layout.Hint.X, layout.Hint.Y);
    }

    protected override void SetCost()
    {
        base.SetCost();
        // A completed action has already taken its items from the player, so they would be shown as missing.
        costList.Object.Active = Progress is { Completed: false };
        var stage = CurrentStage;
        completeButton.Object.Active = stage == Stage.Accepted;
        completeButtonCashState.Object.Active = stage == Stage.Late;
        if (stage == Stage.Late)
            completeButtonCashState.Price = $"{SharedUtils.GetMissingCashCost(Progress!.Cost!):N0}";
    }

    void UpdateNotify()
    {
        bool canComplete = Progress is { Started: true, Completed: false, Cost: { } cost } && Inventory.InstanceReadonly.Enough(cost);
        _canCompleteNotify.SetActive(NotifyMark.Type.Complete, canComplete);
    }

    /// <summary>Shows the time until the deadline. In the extra time after it, warns instead that the action expires if the player leaves the screen.</summary>
    void ShowTimer(Timestamp finishTime, Duration duration)
    {
        bool isExtra = Progress!.ExtraTime;
        _timePill.Color = isExtra ? Tone.Berry.Light : Tone.Honey.Light;
        timer.SetExpiringState(isExtra);
        if (isExtra)
        {
            timer.StopAt(TimeRange.FromEnd(Timestamp.Now, duration));
            timer.progressBar.text!.text = TimeIsUp;
        }
        else if (finishTime.IsNull)
            // Before the tutorial about timed actions, there is no deadline yet, so the timer shows the whole time and stands still.
            timer.StopAt(TimeRange.FromEnd(Timestamp.Now + duration, duration));
        else
            timer.range = TimeRange.FromEnd(finishTime, duration);
    }

    void OnClickStart() => Screen.StartTimepressAction((TimepressTaleActionData)Data).Forget();

    async Task OnCompleteForCash()
    {
        _canUpdateCompleteButtons = false;
        try
        {
            await Screen.CompleteAction(Data, buyItems: true);
        }
        finally
        {
            _canUpdateCompleteButtons = true;
        }
    }

    void OnLastChanceTip() => _lastChanceHint.Show(_lastChanceHintButton.Rect, LastChanceTip);
}
