namespace Corvane.Gui.Story;

/// <summary>The card of a timed action. The player first accepts the action, and then completes it before its deadline or in the extra time after it.</summary>
/// <remarks>The last chance is a timed action, too. It is offered near the end of a tale if letters would otherwise be missing.</remarks>
public sealed class TimepressActionViewState : TaleActionViewState
{
    static readonly Lkey Start = "I'll do it", TimeIsUp = "Now or never", LastChanceTip = "Each task brings letters, until none is missing.";

    static readonly Tone Urgent = new(Color.Hex(0xFFEFC4), Palette.White, Tone.Honey.Face, Palette.Cocoa),
        Last = new(Color.Hex(0xFFDCD2), Palette.White, Tone.Berry.Face, Palette.Cocoa);

    readonly TaleDeadline _deadline = new();
    readonly NotifyMark _canCompleteNotify = new();
    readonly RoundButton _lastChanceHintButton;
    readonly MessageTooltip _lastChanceHint = new() { position = TooltipPosition.Left };
    bool _canUpdateCompleteButtons = true;

    public TimepressActionViewState(TaleScreen screen) : base(screen, Urgent)
    {
        startButton = new BlockButton(Tone.Honey) { IgnoresDoubleClicks = true, Clicked = OnClickStart }.Localized(Start);
        completeButtonCashState = new BlockButton(Tone.Plum) { Icon = "cash", IgnoresDoubleClicks = true, Clicked = OnCompleteForCash };
        _lastChanceHintButton = new(Tone.Sky, "help", 22) { Clicked = OnLastChanceTip };
        AddButton(startButton);
        AddButton(completeButtonCashState);
        this.Add(_deadline.Pill.On(Anchor.TopRight, 132, 2), _canCompleteNotify, _lastChanceHintButton, _lastChanceHint);
    }

    public override TaleActionView.StateType Type => TaleActionView.StateType.Timepress;

    public BlockButton startButton { get; }

    /// <summary>The button that buys the missing items for diamonds, and then completes the action.</summary>
    public BlockButton completeButtonCashState { get; }

    public DisplayTimer timer => _deadline.Timer;

    bool Expired => Progress is null || Screen.LooksExpired(Progress);

    /// <summary>Whether the deadline has passed and items are missing. The player can then buy them for diamonds.</summary>
    bool CompleteForCash => Progress is { IsLate: true, Cost: { } cost } && !Inventory.InstanceReadonly.Enough(cost);

    public override void SetData(TaleActionData data)
    {
        base.SetData(data);
        bool isLastChance = data is LastChanceTaleActionData;
        Background.Shape = new BlockShape(isLastChance ? Last : Urgent, 30, 8);
        _lastChanceHintButton.Object.Active = isLastChance;
        ShowTimer();
    }

    /// <summary>Shows how many items the player has now, and the button that fits. Called when the inventory has changed.</summary>
    public void UpdateCompleteButton()
    {
        if (_canUpdateCompleteButtons && Progress is { Completed: false })
            SetCost();
    }

    /// <summary>Makes the card ignore changes of the inventory until the returned value is disposed.</summary>
    public Finally PauseUpdates()
    {
        _canUpdateCompleteButtons = false;
        return new Finally(() => _canUpdateCompleteButtons = true);
    }

    /// <summary>Counts up the number of items that the player has, from the number before a purchase.</summary>
    public async Task PlayBuyItemsAnim(int from)
    {
        if (Progress?.Cost is [var need] && costList.GetElement<TaleCostView>(0) is { } view)
            await this.Animate(from, need.amount, seconds: 1, have => view.ShowCount((int)MathF.Round(have), need.amount), Ease.OutQuad).InRealTime().Ended;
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
        // The items for a completed action are already spent, so its cost would look unmet.
        costList.Object.Active = Progress is { Completed: false };
        if (Progress?.Cost is { } cost)
            completeButtonCashState.Price = $"{SharedUtils.GetMissingCashCost(cost):N0}";
        ShowButton(ChooseButton());
        UpdateNotify();
    }

    BlockButton? ChooseButton() => Progress switch
    {
        _ when Expired => null,
        { Started: false } => startButton,
        { Completed: true } => null,
        _ => CompleteForCash ? completeButtonCashState : completeButton,
    };

    void UpdateNotify()
    {
        bool canComplete = Progress is { Started: true, Completed: false, Cost: { } cost } && Inventory.InstanceReadonly.Enough(cost);
        _canCompleteNotify.SetActive(NotifyMark.Type.Complete, canComplete);
    }

    void ShowTimer()
    {
        timer.Object.Active = Progress is { Completed: false } && !Expired;
        if (timer.Object.Active)
            _deadline.Show(Progress!, TimeIsUp);
    }

    void OnClickStart() => Screen.StartTimepressAction((TimepressTaleActionData)Data).Forget();

    void OnCompleteForCash() => Screen.CompleteAction(Data, buyItems: true).Forget();

    void OnLastChanceTip() => _lastChanceHint.Show(_lastChanceHintButton.Rect, LastChanceTip);
}
