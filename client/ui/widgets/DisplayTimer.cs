namespace Corvane.Gui;

/// <summary>Counts down a time range on its <see cref="progressBar"/> while the object is visible. Updated once per second.</summary>
public sealed class DisplayTimer : UIComponent
{
    /// <summary>The time range to show when the object becomes visible. Null if the bar keeps its value, because it stands still or the time is up.</summary>
    /// <remarks>At first, this is an empty range, which empties the bar.</remarks>
    TimeRange? _range = default(TimeRange);

    /// <summary>Whether the warning must still start. Reset when it has started, so it ends if the object is hidden and shown again.</summary>
    bool _playExpiringAnimation;

    bool _isCallingHandler;

    public required ProgressBar progressBar { get; init; }

    /// <summary>Called when the time is up. May set the next <see cref="range"/>.</summary>
    public Action? onTimer { get; set; }

    /// <summary>Whether the countdown is running. <see cref="Component.IsRunning"/> only tells whether this component is enabled and visible.</summary>
    public bool IsActive { get; private set; }

    /// <summary>The animator that warns the player when little time is left. Its graph must have a flag named "Expiring".</summary>
    public Animator? TimerAnimator { get => field ??= Object.Get<Animator>(); set; }

    /// <summary>Starts to count down a time range, now or as soon as the object is visible. A range without an end is only shown.</summary>
    public TimeRange range
    {
        set
        {
            _range = value;
            if (IsRunning)
                Restart();
        }
    }

    /// <summary>Shows the current progress of a time range without counting down.</summary>
    public void StopAt(TimeRange range)
    {
        Stop();
        _range = null;
        progressBar.SetProgress(range);
    }

    /// <summary>Stops the countdown until the object is shown again. The progress bar keeps its value.</summary>
    public void Stop()
    {
        IsActive = false;
        StopRoutines();
    }

    /// <summary>Starts or stops the animation that warns the player. If the object is hidden, this happens when it is shown.</summary>
    /// <remarks>The warning has ended when a hidden object is shown again. Call this method again to continue it.</remarks>
    public void SetExpiringState(bool expiring)
    {
        _playExpiringAnimation = expiring;
        if (Object.IsLive)
            UpdateWarning();
    }

    protected override void OnEnable()
    {
        UpdateWarning();
        Restart();
    }

    protected override void OnDisable() => IsActive = false;

    void UpdateWarning()
    {
        TimerAnimator?.Set("Expiring", _playExpiringAnimation ? 1 : 0);
        _playExpiringAnimation = false;
    }

    void Restart()
    {
        if (_range is not { } range)
            return;
        Stop();
        if (range.end.IsNull)
            progressBar.SetProgress(range);
        else
            StartRoutine(CountDown(range));
    }

    IEnumerator<Wait> CountDown(TimeRange range)
    {
        var run = GameRun.Current;
        // A range that the handler itself has set ends after a second at the earliest. Otherwise the handler could call itself forever.
        bool isOver = UpdateView(range) && !_isCallingHandler;
        while (!isOver)
        {
            IsActive = true;
            yield return Wait.Seconds(1);
            // Stop when the game restarts: handlers need the profile, which is deleted before the screens.
            if (run.IsOver)
                yield break;
            isOver = UpdateView(range);
        }
        // Before the call, because the handler may set another range.
        _range = null;
        IsActive = false;
        _isCallingHandler = true;
        Guard.Run(() => onTimer?.Invoke(), this);
        _isCallingHandler = false;
    }

    /// <summary>Updates the progress bar. Returns whether the time is up.</summary>
    bool UpdateView(TimeRange range)
    {
        // Tested first, so that the bar is always full at the end, even if the clock moves on in between.
        bool isOver = range.passed;
        progressBar.SetProgress(range);
        return isOver;
    }
}
