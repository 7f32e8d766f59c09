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
        startButton = new BlockButton(Tone.Honey) { IgnoresDoubleClicks = true, Clicked = OnClickStart }.Localized(Start);
        completeButtonCashState = new BlockButton(Tone.Plum)
        {
            Icon = "cash",
            IgnoresDoubleClicks = true,
            Clicked = () => OnCompleteForCash().Forget()
        };
        _lastChanceHintButton = new(Tone.Sky, "help", 22) { Clicked = OnLastChanceTip };
        AddButton(startButton);
        AddButton(completeButtonCashState);
        this.Add(timer.Around(912, 2), _canCompleteNotify, _lastChanceHintButton, _lastChanceHint);
    }

    public override TaleActionView.StateType Type => TaleActionView.StateType.Timepress;

    /// <summary>The button with which the player accepts the action. Only then can the action be completed.</summary>
    public BlockButton startButton { get; }

    public BlockButton completeButtonCashState { get; }

    public DisplayTimer timer { get; }

    /// <summary>Whether the card looks expired. While the screen opens, this includes actions that are about to expire.</summary>
    bool Expired => Progress is null or { Expired: true } || Screen.ShowReadyToExpireState && Progress.CanExpireNow;

    /// <summary>Whether the player can still accept or complete the action.</summary>
    bool IsOpen => !Expired && Progress is { Completed: false };

    /// <summary>Whether items are missing when the deadline has passed. The player can then buy them for diamonds.</summary>
    bool CompleteForCash => Progress is { } progress && (progress.CanExpireNow || progress.ExtraTime) && !Inventory.InstanceReadonly.Enough(progress.Cost!);

    public override void SetData(TaleActionData data)
    {
        // A purchase ends only after the action's scenario. By then, the screen may have opened again with other data.
        _canUpdateCompleteButtons = true;
        base.SetData(data);
        bool isLast = data is LastChanceTaleActionData;
        Background.Shape = new BlockShape(isLast ? Last : Urgent, 30, 8);
        _lastChanceHintButton.Object.Active = isLast;
        // The last chance can be completed without being accepted, when no letter is missing any more. Its card keeps this button until it disappears.
        startButton.Object.Active = !Expired && Progress is { Started: false };
        UpdateNotify();
        timer.Object.Active = IsOpen;
        if (IsOpen)
            ShowTimer(Progress!);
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
        bool isAccepted = IsOpen && Progress is { Started: true }, isForCash = isAccepted && CompleteForCash;
        completeButton.Object.Active = isAccepted && !isForCash;
        completeButtonCashState.Object.Active = isForCash;
        if (isForCash)
            completeButtonCashState.Price = $"{SharedUtils.GetMissingCashCost(Progress!.Cost!):N0}";
    }

    void UpdateNotify()
    {
        bool canComplete = Progress is { Started: true, Completed: false, Cost: { } cost } && Inventory.InstanceReadonly.Enough(cost);
        _canCompleteNotify.SetActive(NotifyMark.Type.Complete, canComplete);
    }

    /// <summary>Shows the time until the deadline. In the extra time after it, warns instead that the action expires if the player leaves the screen.</summary>
    void ShowTimer(TaleActionProgress progress)
    {
        var duration = progress.duration;
        _timePill.Color = progress.ExtraTime ? Tone.Berry.Light : Tone.Honey.Light;
        timer.SetExpiringState(progress.ExtraTime);
        if (progress.ExtraTime)
        {
            // The warning takes the place of the time.
            timer.StopAt(TimeRange.FromEnd(Timestamp.Now, duration));
            timer.progressBar.text!.text = TimeIsUp;
        }
        else if (progress.finishTime.IsNull)
            // Before the tutorial about timed actions, there is no deadline yet, so the timer shows the whole time and stands still.
            timer.StopAt(TimeRange.FromEnd(Timestamp.Now + duration, duration));
        else
            timer.range = TimeRange.FromEnd(progress.finishTime, duration);
    }

    void OnClickStart() => Screen.StartTimepressAction((TimepressTaleActionData)Data).Forget();

    async Task OnCompleteForCash()
    {
        _canUpdateCompleteButtons = false;
        using var end = new Finally(() => _canUpdateCompleteButtons = true);
        await Screen.CompleteAction(Data, buyItems: true);
    }

    void OnLastChanceTip() => _lastChanceHint.Show(_lastChanceHintButton.Rect, LastChanceTip);
}
