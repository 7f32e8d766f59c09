namespace Corvane.Gui;

/// <summary>Counts down a time range on its <see cref="progressBar"/> while the object is visible. Updates the bar once per second.</summary>
public sealed class DisplayTimer : UIComponent
{
    TimeRange _range;
    Routine _countdown;
    bool _isCallingHandler;

    /// <summary>Whether the bar keeps its value until the next <see cref="range"/> is set, because the time is up or <see cref="StopAt"/> was called.</summary>
    bool _disableTick;

    /// <summary>Whether the warning starts when the object becomes visible.</summary>
    bool _playExpiringAnimation;

    public required ProgressBar progressBar { get; init; }

    /// <summary>Called when the time is up. May set the next <see cref="range"/>.</summary>
    public Action? onTimer { get; set; }

    /// <summary>Whether the countdown is running. <see cref="Component.IsRunning"/> only tells whether this component is enabled and visible.</summary>
    public bool IsActive => _countdown.IsRunning;

    /// <summary>The animator that warns the player when little time is left. Its graph must have a flag named "Expiring".</summary>
    public Animator? TimerAnimator { get => field ??= Object.Get<Animator>(); set; }

    /// <summary>The time range to count down, now or as soon as the object is visible. A range without an end is only shown.</summary>
    public TimeRange range
    {
        get => _range;
        set
        {
            _range = value;
            _disableTick = false;
            if (IsRunning)
                UpdateView();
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

    /// <summary>Stops the countdown until the object is shown again. The progress bar keeps its value.</summary>
    public void Stop() => _countdown.Stop();

    /// <summary>Starts or stops the animation that warns the player, now or as soon as the object is visible. Hiding the object ends it.</summary>
    public void SetExpiringState(bool expiring)
    {
        _playExpiringAnimation = expiring;
        if (Object.IsLive)
            UpdateWarning();
    }

    protected override void OnEnable()
    {
        UpdateWarning();
        UpdateView();
    }

    void UpdateWarning()
    {
        TimerAnimator?.Set("Expiring", _playExpiringAnimation ? 1 : 0);
        _playExpiringAnimation = false;
    }

    /// <summary>Shows the time range, and starts the countdown if the range has an end.</summary>
    void UpdateView()
    {
        Stop();
        if (_disableTick)
            return;
        if (_range.end.IsNull)
            progressBar.SetProgress(_range);
        // If the time is already up, the routine has ended, and onTimer may have started the next countdown.
        else if (StartRoutine(CountDown()) is { IsRunning: true } countdown)
            _countdown = countdown;
    }

    IEnumerator<Wait> CountDown()
    {
        var run = GameRun.Current;
        // If the handler itself sets a range that is already over, it is called again only after a second. Otherwise, it could call itself endlessly.
        while (!_range.passed || _isCallingHandler)
        {
            progressBar.SetProgress(_range);
            // After the game has restarted, nothing happens: handlers need the profile, which is deleted before the screens.
            do
                yield return Wait.Seconds(1);
            while (run.IsOver);
        }
        // Before the call, because the handler may set another range.
        StopAt(_range);
        _isCallingHandler = true;
        Guard.Run(() => onTimer?.Invoke(), this);
        _isCallingHandler = false;
    }
}
