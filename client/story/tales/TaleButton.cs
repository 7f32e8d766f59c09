using Corvane.Gui.Shell;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Opens the tale from the main screen. Shows the most urgent deadline, and whether an action can be completed or a reward collected.</summary>
public sealed class TaleButton : HudButton<Tales>, ICounter
{
    readonly Image _icon = Icons.Image("riverGate", 122), _rewardImage = Icons.Image("gateLetter", 60);
    readonly NotifyMark _notifyMark = new();
    readonly Pill _timePill;
    readonly DisplayTimer _timer;

    /// <summary>Runs during the extra time of an action, while <see cref="_timer"/> stands still.</summary>
    Timer? _actionTimer;

    Tween? _warning;

    public TaleButton() : base(new(130, 140))
    {
        var time = new TimeLabel("", Palette.Cocoa, 26);
        _timer = new() { progressBar = new() { text = new LText(time), format = ProgressBarFormat.Timer }, onTimer = Invalidate };
        _timePill = new(44, time) { With = [_timer] };
        Body.Add(_icon.At(4, 0), _timePill.Around(65, 118), _rewardImage.Around(114, 22), _notifyMark.Around(116, 20));
        FollowWhileEnabled(() => EventManager.Instance.AddHandler<GameSceneTales.Changed>(_ => Invalidate()));
        // The button shows whether an action can be completed, which depends on the inventory and the town.
        FollowWhileEnabled(() => Inventory.Follow(Invalidate));
        FollowWhileEnabled(() => PlayerCity.Follow(Invalidate));
    }

    /// <summary>Returns whether the stack is lamp oil or letters for the tale's inscription. Both fly here while no large screen is open.</summary>
    bool ICounter.IsTarget(ItemStack stack) => GameSceneTales.Get() is { } tales && (tales.IsActiveTaleCost(stack) || tales.IsActiveTaleReward(stack));

    void IDropTarget.EndFly(ItemStack stack) => DropSystem.GetPunchTween(_icon.Object);

    Vector2 IDropTarget.GetFlyDestination() => _icon.Rect.ScreenAt(.5f, .5f);

    protected override void OnDisable()
    {
        // When the button is visible again, it is updated, which restarts both.
        _actionTimer?.Stop();
        _warning?.Kill();
    }

    protected override void UpdateData()
    {
        var tales = GameSceneTales.Get();
        IsShown = tales is { CanShowTaleButton: true };
        if (tales == null || !IsShown)
            return;
        _rewardImage.Show(tales.ActiveTale?.rewardItem?.icon.GetSprite());
        bool canComplete = tales.CanCompleteAnyAction && !Module.LastChanceActive;
        _notifyMark.SetActive(NotifyMark.Type.Complete, canComplete);
        // The picture of the reward has the same place as the mark.
        _rewardImage.Object.Active = !canComplete && Module.CanClaimAnyReward;
        ShowDeadline(Module.MostUrgentAction);
    }

    protected override void Open() => TaleScreen.OpenByClick().Forget();

    /// <summary>Shows how much time is left for an action, or warns the player if the action is already in its extra time.</summary>
    void ShowDeadline(TaleActionProgress? action)
    {
        _timePill.Object.Active = action != null;
        _warning?.Kill();
        _actionTimer?.Stop();
        if (action is { ExtraTime: true })
        {
            _timePill.Color = Tone.Berry.Light;
            _warning = _timePill.Hop();
            _actionTimer = Timer.SetTimeout(Invalidate, action.finishTime);
            // No time is left, although the player can still complete the action until the end of the extra time.
            _timer.StopAt(TimeRange.FromEnd(Timestamp.Now, Duration.Zero));
        }
        else if (action != null)
        {
            _timePill.Color = Palette.White;
            _timer.range = TimeRange.FromEnd(action.finishTime, action.duration);
        }
    }
}
