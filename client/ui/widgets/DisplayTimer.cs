namespace Corvane.Gui;

/// <summary>Counts down a time range on its <see cref="progressBar"/> while the object is visible. Updated once per second.</summary>
public sealed class DisplayTimer : UIComponent
{
    /// <summary>The time range to show whenever the object becomes visible. At first, it is empty, and so is the bar.</summary>
    TimeRange _range;

    /// <summary>Whether the bar keeps its value instead, because the time is up or <see cref="StopAt"/> was called.</summary>
    bool _isFrozen;

    /// <summary>Whether the warning starts when the object becomes visible.</summary>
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
            _isFrozen = false;
            if (IsRunning)
                ShowRange();
        }
    }

    /// <summary>Shows the current progress of a time range without counting down.</summary>
    public void StopAt(TimeRange range)
    {
        Stop();
        _isFrozen = true;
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
        if (Object.IsLive)
            ShowWarning(expiring);
        _playExpiringAnimation = expiring && !Object.IsLive;
    }

    protected override void OnEnable()
    {
        ShowWarning(_playExpiringAnimation);
        _playExpiringAnimation = false;
        if (!_isFrozen)
            ShowRange();
    }

    protected override void OnDisable() => IsActive = false;

    void ShowWarning(bool isVisible) => TimerAnimator?.Set("Expiring", isVisible ? 1 : 0);

    void ShowRange()
    {
        Stop();
        if (_range.end.IsNull)
            progressBar.SetProgress(_range);
        else
            StartRoutine(CountDown());
    }

    IEnumerator<Wait> CountDown()
    {
        var run = GameRun.Current;
        // A range that the handler has set lasts a second at least, even if it is in the past. Otherwise, the handler could call itself forever.
        bool isOver = UpdateView() && !_isCallingHandler;
        while (!isOver)
        {
            IsActive = true;
            yield return Wait.Seconds(1);
            // Stop when the game restarts: handlers need the profile, which is deleted before the screens.
            if (run.IsOver)
                yield break;
            isOver = UpdateView();
        }
        // Before the call, because the handler may set another range.
        _isFrozen = true;
        IsActive = false;
        _isCallingHandler = true;
        Guard.Run(() => onTimer?.Invoke(), this);
        _isCallingHandler = false;
    }

    /// <summary>Updates the progress bar. Returns whether the time is up.</summary>
    bool UpdateView()
    {
        // Tested first, so that the bar is always full at the end, even if the clock moves on in between.
        bool isOver = _range.passed;
        progressBar.SetProgress(_range);
        return isOver;
    }
}
