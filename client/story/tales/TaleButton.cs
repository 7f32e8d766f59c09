using Corvane.Gui.Shell;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Opens the tale from the main screen. Shows the most urgent deadline, and whether an action can be completed or a reward collected.</summary>
public sealed class TaleButton : HudButton<Tales>, ICounter
{
    readonly Image _icon = Icons.Image("riverGate", 122), _rewardImage = Icons.Image("gateLetter", 60);
    readonly NotifyMark _notifyMark = new();
    readonly TimeLabel _time = new("", Palette.Cocoa, 26);
    readonly Pill _timePill;
    readonly DisplayTimer _timer;
    Timer? _actionTimer;
    Tween? _warning;

    public TaleButton() : base(new(130, 140))
    {
        _timePill = new(44, _time);
        _timer = new()
        {
            progressBar = new() { text = new LText(_time), format = ProgressBarFormat.Timer },
            onTimer = Invalidate,
            With = [new Row { Align = new(.5f), FitsWidth = true }],
            Children = [_timePill],
            Rect = { Size = new(0, 44) }
        };
        Body.Add(_icon.At(4, 0), _timer.Around(65, 118), _rewardImage.Around(114, 22), _notifyMark.Around(116, 20));
        FollowWhileEnabled(() => EventManager.Instance.AddHandler<GameSceneTales.Changed>(_ => Invalidate()));
        // The button shows whether an action can be completed, which depends on the inventory and the town.
        FollowWhileEnabled(() => Inventory.Follow(Invalidate));
        FollowWhileEnabled(() => PlayerCity.Follow(Invalidate));
    }

    /// <summary>Returns whether the stack is lamp oil or letters for the tale's inscription. Both fly here while the tale's screen is closed.</summary>
    bool ICounter.IsTarget(ItemStack stack) => GameSceneTales.Get() is { } tales && (tales.IsActiveTaleCost(stack) || tales.IsActiveTaleReward(stack));

    void IDropTarget.EndFly(ItemStack stack) => DropSystem.GetPunchTween(_icon.Object);

    Vector2 IDropTarget.GetFlyDestination() => _icon.Rect.ScreenAt(.5f, .5f);

    protected override void OnDisable() => _actionTimer?.Stop();

    protected override void UpdateData()
    {
        var tales = GameSceneTales.Get();
        IsShown = tales is { CanShowTaleButton: true };
        if (!IsShown)
            return;
        var tale = tales!.ActiveTale;
        _rewardImage.Show(tale?.rewardItem?.icon.GetSprite());
        bool canComplete = tales.CanCompleteAnyAction && !Module.LastChanceActive;
        _notifyMark.SetActive(NotifyMark.Type.Complete, canComplete);
        _rewardImage.Object.Active = !canComplete && Module.CanClaimAnyReward;
        ShowTimer(tale);
    }

    protected override void Open() => TaleScreen.OpenByClick().Forget();

    /// <summary>Shows the time to the next deadline of a timed action. If an action is in the extra time after its deadline, shows a warning instead.</summary>
    void ShowTimer(TaleData? tale)
    {
        _actionTimer?.Stop();
        _warning?.Kill();
        var running = (tale?.Actions ?? []).Where(Module.IsActiveAndParentsRewarded).Select(Module.GetProgress).OfType<TaleActionProgress>()
            .Where(action => action is { IsTimepressing: true, finishTime.IsActive: true, IgnoreExtraTime: false })
            .OrderByDescending(action => action.ExtraTime).ThenBy(action => action.finishTime.value).FirstOrDefault();
        _timer.Object.Active = running != null;
        if (running == null)
            return;
        _timePill.Color = running.ExtraTime ? Tone.Berry.Light : Palette.White;
        if (!running.ExtraTime)
        {
            _timer.range = TimeRange.FromEnd(running.finishTime, running.duration);
            return;
        }
        _timer.StopAt(TimeRange.FromEnd(Timestamp.Now, Duration.Zero));
        _warning = _timePill.Hop();
        _actionTimer = Timer.SetTimeout(Invalidate, running.finishTime);
    }
}
