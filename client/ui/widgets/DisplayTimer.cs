namespace Corvane.Gui;

/// <summary>Counts down a time range on its <see cref="progressBar"/> while the object is visible. Updates the bar once per second.</summary>
public sealed class DisplayTimer : UIComponent
{
    /// <summary>The range to show and count down whenever the object becomes visible. At first, it is empty. After the countdown, it is null.</summary>
    TimeRange? _range = new TimeRange();

    Routine _countdown;
    bool _isCallingHandler;

    /// <summary>Whether the player is warned that little time is left. Hiding the object ends the warning.</summary>
    bool _playExpiringAnimation;

    public required ProgressBar progressBar { get; init; }

    /// <summary>Called when the time is up, or immediately if it already is when the countdown starts. May set the next <see cref="range"/>.</summary>
    public Action? onTimer { get; set; }

    /// <summary>Whether the countdown is running. <see cref="Component.IsRunning"/> only tells whether this component is enabled and visible.</summary>
    public bool IsActive => _countdown.IsRunning;

    /// <summary>The animator that shows the warning. Its graph must have a flag named "Expiring".</summary>
    public Animator? TimerAnimator { get => field ??= Object.Get<Animator>(); set; }

    /// <summary>The time range to count down, now or as soon as the object is visible. A range without an end is only shown.</summary>
    public TimeRange range
    {
        get => _range ?? default;
        set
        {
            _range = value;
            if (IsRunning)
                UpdateView(value);
        }
    }

    /// <summary>Ends the countdown. The bar shows the current progress of a time range until the next <see cref="range"/> is set.</summary>
    public void StopAt(TimeRange range)
    {
        Stop();
        _range = null;
        progressBar.SetProgress(range);
    }

    /// <summary>Interrupts the countdown until the object is hidden and shown again.</summary>
    public void Stop() => _countdown.Stop();

    /// <summary>Starts or stops the warning that little time is left, now or as soon as the object is visible.</summary>
    public void SetExpiringState(bool expiring)
    {
        _playExpiringAnimation = expiring;
        if (Object.IsLive)
            ShowWarning();
    }

    protected override void OnEnable()
    {
        ShowWarning();
        if (_range is { } range)
            UpdateView(range);
    }

    protected override void OnDisable() => _playExpiringAnimation = false;

    void ShowWarning() => TimerAnimator?.Set("Expiring", _playExpiringAnimation ? 1 : 0);

    /// <summary>Shows a time range. If it has an end, also starts the countdown, or ends it immediately if the time is already up.</summary>
    void UpdateView(TimeRange range)
    {
        Stop();
        progressBar.SetProgress(range);
        if (range.end.IsNull)
            return;
        // If the handler itself sets a range that is already over, the countdown takes a second. Otherwise, the handler could call itself endlessly.
        if (range.passed && !_isCallingHandler)
            Finish(range);
        else
            _countdown = StartRoutine(CountDown(range));
    }

    IEnumerator<Wait> CountDown(TimeRange range)
    {
        var run = GameRun.Current;
        do
        {
            yield return Wait.Seconds(1);
            // After a restart of the game, the profile that the handler needs no longer exists.
            if (run.IsOver)
                yield break;
            progressBar.SetProgress(range);
        }
        while (!range.passed);
        Finish(range);
    }

    /// <summary>Shows that the time is up, and calls the handler.</summary>
    void Finish(TimeRange range)
    {
        // Before the call, because the handler may set another range.
        StopAt(range);
        _isCallingHandler = true;
        Guard.Run(() => onTimer?.Invoke(), this);
        _isCallingHandler = false;
    }
}
