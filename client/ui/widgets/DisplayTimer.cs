namespace Corvane.Gui;

/// <summary>Counts down a time range on its <see cref="progressBar"/> while the object is visible. Updated once per second.</summary>
public sealed class DisplayTimer : UIComponent
{
    /// <summary>The time range of the countdown. At first, it is empty, and so is the bar.</summary>
    TimeRange _range;

    State _state;

    /// <summary>Whether the warning starts when the object becomes visible.</summary>
    bool _playExpiringAnimation;

    /// <summary>Whether <see cref="onTimer"/> is running. If it sets a time range that is already over, the next call is a second later, not at once.</summary>
    bool _isCallingHandler;

    /// <summary>A countdown waits until the object is visible, and then runs. It is frozen if it has ended or <see cref="StopAt"/> was called.</summary>
    enum State { Waiting, Running, Frozen }

    public required ProgressBar progressBar { get; init; }

    /// <summary>Called when the time is up. May set the next <see cref="range"/>.</summary>
    public Action? onTimer { get; set; }

    /// <summary>Whether the countdown is running. <see cref="Component.IsRunning"/> only tells whether this component is enabled and visible.</summary>
    public bool IsActive => _state == State.Running && IsRunning;

    /// <summary>The animator that warns the player when little time is left. Its graph must have a flag named "Expiring".</summary>
    public Animator? TimerAnimator { get => field ??= Object.Get<Animator>(); set; }

    /// <summary>Starts to count down a time range, now or as soon as the object is visible. A range without an end is only shown.</summary>
    public TimeRange range
    {
        set
        {
            _range = value;
            _state = State.Waiting;
            if (IsRunning)
                ShowRange();
        }
    }

    /// <summary>Shows the current progress of a time range without counting down.</summary>
    public void StopAt(TimeRange range)
    {
        StopRoutines();
        _state = State.Frozen;
        progressBar.SetProgress(range);
    }

    /// <summary>Stops the countdown until the object is shown again. The progress bar keeps its value.</summary>
    public void Stop()
    {
        StopRoutines();
        if (_state == State.Running)
            _state = State.Waiting;
    }

    /// <summary>Starts or stops the animation that warns the player, now or as soon as the object is visible.</summary>
    /// <remarks>Call this whenever the object is shown, because hiding it ends the warning.</remarks>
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
        if (_state != State.Frozen)
            ShowRange();
    }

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
        bool isOver = UpdateView() && !_isCallingHandler;
        while (!isOver)
        {
            _state = State.Running;
            yield return Wait.Seconds(1);
            // Stop when the game restarts: handlers need the profile, which is deleted before the screens.
            if (run.IsOver)
                yield break;
            isOver = UpdateView();
        }
        // Before the call, because the handler may set another range.
        _state = State.Frozen;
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
