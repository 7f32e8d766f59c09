namespace Corvane.Gui;

/// <summary>Counts a range of time down on its <see cref="progressBar"/>, once a second.</summary>
public sealed class DisplayTimer : UIComponent
{
    TimeRange _range;
    bool _disableTick, _playExpiringAnimation, _isTelling;

    public required ProgressBar progressBar { get; init; }

    /// <summary>The time is up.</summary>
    public Action? onTimer { get; set; }

    /// <summary>It counts.</summary>
    public bool IsActive { get; private set; }

    /// <summary>Plays the warning that time runs out: its graph has the flag "Expiring".</summary>
    public Animator? TimerAnimator { get => field ??= Object.Get<Animator>(); set; }

    /// <summary>Starts to count, or waits with that until the object is switched on. An open end is never reached.</summary>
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

    /// <summary>Shows the range as it is now, and leaves it at that.</summary>
    public void StopAt(TimeRange range)
    {
        Stop();
        _range = range;
        _disableTick = true;
        progressBar.SetProgress(range);
    }

    /// <summary>Keeps what it shows.</summary>
    public void Stop()
    {
        IsActive = false;
        StopRoutines();
    }

    /// <summary>Lets it warn that time runs out, or ends that. Hidden, it waits with it until it is shown.</summary>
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
        // Whoever has just heard that the time is up may set one that is up, too. They hear of it with the next second, or it would never end.
        if (_isTelling)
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
        // A restart takes the player away before their screens. Without them nobody's time is up.
        while (!run.IsOver && !UpdateView());
    }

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
        // It shows the end until it gets another range, maybe from the handler.
        _range = default;
        _disableTick = true;
        IsActive = false;
        _isTelling = true;
        try
        {
            onTimer?.Invoke();
        }
        finally
        {
            _isTelling = false;
        }
        return true;
    }

    void ApplyExpiringState()
    {
        TimerAnimator?.Set("Expiring", _playExpiringAnimation ? 1 : 0);
        _playExpiringAnimation = false;
    }
}
