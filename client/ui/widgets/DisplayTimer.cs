namespace Corvane.Gui;

/// <summary>Shows a countdown on its <see cref="progressBar"/>. Updated once per second.</summary>
public sealed class DisplayTimer : UIComponent
{
    /// <summary>The time range to count down while the object is visible. Null if the bar keeps its value, because it stands still or the time is up.</summary>
    TimeRange? _range = default(TimeRange);

    /// <summary>Whether the warning has to start when the object is shown.</summary>
    bool _playExpiringAnimation;

    bool _isCallingHandler;

    public required ProgressBar progressBar { get; init; }

    /// <summary>Called when the time is up. May set the next <see cref="range"/>.</summary>
    public Action? onTimer { get; set; }

    /// <summary>Whether the countdown is running. <see cref="Component.IsRunning"/> only tells whether this component is enabled and visible.</summary>
    public bool IsActive { get; private set; }

    /// <summary>The animator that warns the player when little time is left. Its graph must have a flag named "Expiring".</summary>
    public Animator? TimerAnimator { get => field ??= Object.Get<Animator>(); set; }

    /// <summary>The time range to count down. The countdown starts when this is set and the object is visible. A range without an end never finishes.</summary>
    public TimeRange range
    {
        get => _range ?? default;
        set
        {
            _range = value;
            if (IsRunning)
                Restart(value);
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
            ApplyExpiringState();
    }

    protected override void OnEnable()
    {
        ApplyExpiringState();
        if (_range is { } range)
            Restart(range);
    }

    protected override void OnDisable() => IsActive = false;

    void Restart(TimeRange range)
    {
        Stop();
        StartRoutine(CountDown(range));
    }

    /// <summary>Updates the progress bar, the first time immediately, and calls the handler when the time is up.</summary>
    IEnumerator<Wait> CountDown(TimeRange range)
    {
        var run = GameRun.Current;
        // If the handler itself sets a range that has already ended, it is called again a second later. Otherwise it could call itself forever.
        while (!UpdateView(range) || _isCallingHandler)
        {
            if (range.end.IsNull)
                yield break;
            IsActive = true;
            yield return Wait.Seconds(1);
            // Stop when the game restarts: handlers need the profile, which is deleted before the screens.
            if (run.IsOver)
                yield break;
        }
        // Before the call, because the handler may set another range.
        _range = null;
        IsActive = false;
        _isCallingHandler = true;
        try
        {
            onTimer?.Invoke();
        }
        finally
        {
            _isCallingHandler = false;
        }
    }

    /// <summary>Updates the progress bar. Returns whether the time is up.</summary>
    bool UpdateView(TimeRange range)
    {
        // Tested first, so that the bar is always full at the end, even if the clock moves on in between.
        bool isOver = !range.end.IsNull && range.passed;
        progressBar.SetProgress(range);
        return isOver;
    }

    void ApplyExpiringState()
    {
        TimerAnimator?.Set("Expiring", _playExpiringAnimation ? 1 : 0);
        _playExpiringAnimation = false;
    }
}
