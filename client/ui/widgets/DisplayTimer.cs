namespace Corvane.Gui;

/// <summary>Shows a countdown on its <see cref="progressBar"/>. Updated once per second.</summary>
public sealed class DisplayTimer : UIComponent
{
    TimeRange _range;

    /// <summary>Whether the bar keeps its value when the object is shown again: after <see cref="StopAt"/>, and when the time is up.</summary>
    bool _keepsValue;

    /// <summary>Whether the warning has to start when the object is shown.</summary>
    bool _playExpiringAnimation;

    bool _isCallingHandler;

    public required ProgressBar progressBar { get; init; }

    /// <summary>Called when the time is up.</summary>
    public Action? onTimer { get; set; }

    /// <summary>Whether the countdown is running. <see cref="Component.IsRunning"/> only tells whether this component is enabled and visible.</summary>
    public bool IsActive { get; private set; }

    /// <summary>The animator that warns the player when little time is left. Its graph must have a flag named "Expiring".</summary>
    public Animator? TimerAnimator { get => field ??= Object.Get<Animator>(); set; }

    /// <summary>The time range to count down. The countdown starts when this is set and the object is enabled. A range without an end never finishes.</summary>
    public TimeRange range
    {
        get => _range;
        set
        {
            _range = value;
            _keepsValue = false;
            if (IsRunning)
                Restart();
        }
    }

    /// <summary>Shows the current progress of a time range without counting down.</summary>
    public void StopAt(TimeRange range)
    {
        Stop();
        _range = range;
        _keepsValue = true;
        progressBar.SetProgress(range);
    }

    /// <summary>Stops the countdown. The progress bar keeps its value.</summary>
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
        if (!_keepsValue)
            Restart();
    }

    protected override void OnDisable() => IsActive = false;

    void Restart()
    {
        Stop();
        // If the handler itself sets a range that has already ended, it is called again a second later. Otherwise it could call itself forever.
        if (UpdateView() && !_isCallingHandler)
            End();
        else if (!_range.end.IsNull)
        {
            IsActive = true;
            StartRoutine(Tick());
        }
    }

    IEnumerator<Wait> Tick()
    {
        var run = GameRun.Current;
        while (true)
        {
            yield return Wait.Seconds(1);
            // Stop when the game restarts: handlers need the profile, which is deleted before the screens.
            if (run.IsOver)
                yield break;
            if (UpdateView())
            {
                End();
                yield break;
            }
        }
    }

    /// <summary>Updates the progress bar. Returns whether the time is up.</summary>
    bool UpdateView()
    {
        // Tested first, so that the bar is always full at the end, even if the clock moves on in between.
        bool isOver = !_range.end.IsNull && _range.passed;
        progressBar.SetProgress(_range);
        return isOver;
    }

    void End()
    {
        // The handler may set another range, so all of this must be reset before the call.
        _range = default;
        _keepsValue = true;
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

    void ApplyExpiringState()
    {
        TimerAnimator?.Set("Expiring", _playExpiringAnimation ? 1 : 0);
        // When the object is shown again, the warning only continues if the caller has requested it again.
        _playExpiringAnimation = false;
    }
}
