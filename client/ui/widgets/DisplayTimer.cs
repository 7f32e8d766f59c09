namespace Corvane.Gui;

/// <summary>Counts down a time range on its <see cref="progressBar"/> while the object is visible. Updates the bar once per second.</summary>
public sealed partial class DisplayTimer : UIComponent
{
    TimeRange _range;
    Routine _countdown;
    bool _isCallingHandler;

    /// <summary>Whether the countdown has ended, because the time is up or <see cref="StopAt"/> was called.</summary>
    bool _disableTick;

    public required ProgressBar progressBar { get; init; }

    /// <summary>Called when the time is up, or immediately if it already is when the countdown starts. May set the next <see cref="range"/>.</summary>
    public Action? onTimer { get; set; }

    /// <summary>Whether the countdown is running. <see cref="Component.IsRunning"/> only tells whether this component is enabled and visible.</summary>
    public bool IsActive => _countdown.IsRunning;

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

    /// <summary>Interrupts the countdown until the object is hidden and shown again, or the next <see cref="range"/> is set.</summary>
    public void Stop() => _countdown.Stop();

    /// <summary>Ends the countdown. The bar keeps showing the progress that a time range has now, until the next <see cref="range"/> is set.</summary>
    public void StopAt(TimeRange range)
    {
        Stop();
        _range = range;
        _disableTick = true;
        progressBar.SetProgress(range);
    }

    protected override void OnEnable()
    {
        UpdateWarning();
        if (!_disableTick)
            UpdateView();
    }

    /// <summary>Shows the time range. If it has an end, also starts the countdown, or ends it immediately if the time is already up.</summary>
    void UpdateView()
    {
        Stop();
        progressBar.SetProgress(_range);
        if (_range.end.IsNull)
            return;
        // If the handler itself sets a range that is already over, the countdown takes a second. Otherwise, the handler could call itself endlessly.
        if (_range.passed && !_isCallingHandler)
            Finish();
        else
            _countdown = StartRoutine(CountDown());
    }

    IEnumerator<Wait> CountDown()
    {
        var run = GameRun.Current;
        do
        {
            yield return Wait.Seconds(1);
            // After a restart of the game, the handler's profile no longer exists. So the countdown waits here until the timer is destroyed.
            while (run.IsOver)
                yield return Wait.Seconds(1);
            progressBar.SetProgress(_range);
        }
        while (!_range.passed);
        Finish();
    }

    void Finish()
    {
        // Before the call, because the handler may set another range.
        StopAt(_range);
        _isCallingHandler = true;
        Guard.Run(() => onTimer?.Invoke(), this);
        _isCallingHandler = false;
    }
}
