namespace Corvane.Gui;

/// <summary>Counts down a time range on its <see cref="progressBar"/> while the object is visible. Updated once per second.</summary>
public sealed class DisplayTimer : UIComponent
{
    /// <summary>The time range that the bar shows whenever the object becomes visible, at first an empty one. Null if the bar keeps its value.</summary>
    TimeRange? _range = default(TimeRange);

    /// <summary>Updates the bar until the time is up or the object is hidden.</summary>
    Routine _countdown;

    /// <summary>Whether the warning starts when the object becomes visible.</summary>
    bool _playExpiringAnimation;

    bool _isCallingHandler;

    public required ProgressBar progressBar { get; init; }

    /// <summary>Called when the time is up. May set the next <see cref="range"/>.</summary>
    public Action? onTimer { get; set; }

    /// <summary>Whether the countdown is running. <see cref="Component.IsRunning"/> only tells whether this component is enabled and visible.</summary>
    public bool IsActive => _countdown.IsRunning;

    /// <summary>The animator that warns the player when little time is left. Its graph must have a flag named "Expiring".</summary>
    public Animator? TimerAnimator { get => field ??= Object.Get<Animator>(); set; }

    /// <summary>Starts to count down a time range, now or as soon as the object is visible. A range without an end is only shown.</summary>
    public TimeRange range
    {
        set
        {
            _range = value;
            if (IsRunning)
                ShowRange();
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
    public void Stop() => _countdown.Stop();

    /// <summary>Starts or stops the animation that warns the player, now or as soon as the object is visible.</summary>
    /// <remarks>Call this whenever the object is shown, because hiding it ends the warning.</remarks>
    public void SetExpiringState(bool expiring)
    {
        _playExpiringAnimation = expiring;
        if (Object.IsLive)
            UpdateWarning();
    }

    protected override void OnEnable()
    {
        UpdateWarning();
        ShowRange();
    }

    void UpdateWarning()
    {
        TimerAnimator?.Set("Expiring", _playExpiringAnimation ? 1 : 0);
        _playExpiringAnimation = false;
    }

    void ShowRange()
    {
        Stop();
        if (_range is not { } range)
            return;
        if (range.end.IsNull)
            progressBar.SetProgress(range);
        else if (!UpdateView(range))
            _countdown = StartRoutine(CountDown(range));
    }

    IEnumerator<Wait> CountDown(TimeRange range)
    {
        var run = GameRun.Current;
        do
            yield return Wait.Seconds(1);
        // After the game has restarted, nothing happens: handlers need the profile, which is deleted before the screens.
        while (run.IsOver || !UpdateView(range));
    }

    /// <summary>Updates the progress bar. If the time is up, ends the countdown, calls <see cref="onTimer"/> and returns true.</summary>
    bool UpdateView(TimeRange range)
    {
        // If the handler itself sets a range that is already over, it is called again only after a second. Otherwise, it could call itself endlessly.
        if (!range.passed || _isCallingHandler)
        {
            progressBar.SetProgress(range);
            return false;
        }
        // Before the call, because the handler may set another range.
        StopAt(range);
        _isCallingHandler = true;
        Guard.Run(() => onTimer?.Invoke(), this);
        _isCallingHandler = false;
        return true;
    }
}
