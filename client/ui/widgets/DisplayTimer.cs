namespace Corvane.Gui;

/// <summary>Shows a countdown on its <see cref="progressBar"/>. Updated once per second.</summary>
public sealed class DisplayTimer : UIComponent
{
    TimeRange _range;
    bool _disableTick, _playExpiringAnimation, _isCallingHandler;

    public required ProgressBar progressBar { get; init; }

    /// <summary>Called when the time is up.</summary>
    public Action? onTimer { get; set; }

    /// <summary>Whether the countdown is running.</summary>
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
            _disableTick = false;
            if (IsRunning)
                Restart();
        }
    }

    /// <summary>Shows the current progress of a time range without counting down.</summary>
    public void StopAt(TimeRange range)
    {
        Stop();
        _range = range;
        _disableTick = true;
        progressBar.SetProgress(range);
    }

    /// <summary>Stops the countdown. The progress bar keeps its value.</summary>
    public void Stop()
    {
        IsActive = false;
        StopRoutines();
    }

    /// <summary>Starts or stops the animation that warns the player. If the object is hidden, this happens when it is shown.</summary>
    public void SetExpiringState(bool expiring)
    {
        _playExpiringAnimation = expiring;
        if (Object.IsLive)
            ApplyExpiringState();
    }

    protected override void OnEnable()
    {
        ApplyExpiringState();
        if (!_disableTick)
            Restart();
    }

    protected override void OnDisable() => IsActive = false;

    void Restart()
    {
        Stop();
        // If the handler itself sets a range that has already ended, it is called again a second later. Otherwise it could call itself forever.
        if (_isCallingHandler)
            progressBar.SetProgress(_range);
        else if (UpdateView())
            return;
        if (_range.end.IsNull)
            return;
        IsActive = true;
        StartRoutine(Tick());
    }

    IEnumerator<Wait> Tick()
    {
        var run = GameRun.Current;
        do
            yield return Wait.Seconds(1);
        // Stop when the game restarts: handlers need the profile, which is deleted before the screens.
        while (!run.IsOver && !UpdateView());
    }

    /// <summary>Updates the progress bar. Calls the handler if the time is up.</summary>
    /// <returns>Whether the time is up.</returns>
    bool UpdateView()
    {
        if (_range.end.IsNull || !_range.passed)
        {
            progressBar.SetProgress(_range);
            return false;
        }
        float whole = _range.duration.value;
        progressBar.SetProgress(whole, whole);
        // This comes before the call of the handler, because the handler may set another range.
        _range = default;
        _disableTick = true;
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
        return true;
    }

    void ApplyExpiringState()
    {
        TimerAnimator?.Set("Expiring", _playExpiringAnimation ? 1 : 0);
        _playExpiringAnimation = false;
    }
}
