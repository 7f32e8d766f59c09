namespace Engine;

/// <summary>A running change of a value. Starts by itself in the frame it is made, unless a <see cref="Sequence"/> takes it.</summary>
/// <remarks>
/// <para>A tween of a property replaces a running one of the same property of the same target, when it starts.
/// It dies with its target and goes on while the target is inactive. With zero seconds it sets the value before this frame is drawn: the way to jump.</para>
/// <para>All tweens run in one loop over dense arrays. Running allocates nothing; making one does.</para>
/// </remarks>
public abstract class Tween
{
    readonly IDestroyable _owner;
    TaskCompletionSource<bool>? _ended;
    Action? _onStart;
    Action<bool>? _onEnd;
    float _wait;
    int _times = 1;
    bool? _result;

    private protected Tween(IDestroyable owner)
    {
        _owner = owner;
        BornIn = App.Clock.Frame;
        AppHost.Current.Tweens.Add(this);
    }

    /// <summary>Not over yet: also while it waits or is paused.</summary>
    public bool IsRunning => _result == null;

    /// <summary>True when it ran to its end, false when it was killed first: <c>await panel.FadeTo(0, .2f).Ended</c>.</summary>
    public Task<bool> Ended => _result is { } result ? Task.FromResult(result) : (_ended ??= new()).Task;

    /// <summary>In all, with waits and repeats.</summary>
    public float Duration => _wait + (_times < 0 ? float.PositiveInfinity : _times * RunSeconds);

    public float Elapsed
    {
        get => (float)Time;
        set
        {
            if (IsRunning)
                GoTo(Math.Max(0, value));
        }
    }

    /// <summary>Waits first; a negative wait counts as none.</summary>
    public Tween After(float seconds)
    {
        _wait = Math.Max(0, seconds);
        return this;
    }

    /// <summary>Runs that many times in all; -1 for ever. With <paramref name="backAndForth"/> every second run goes backwards.</summary>
    public Tween Repeat(int times = -1, bool backAndForth = false)
    {
        _times = times;
        GoesBack = backAndForth;
        return this;
    }

    /// <summary>Not slowed or stopped by <see cref="Clock.Scale"/>.</summary>
    public Tween InRealTime()
    {
        IsInRealTime = true;
        return this;
    }

    /// <summary>Runs when the wait of <see cref="After"/> is over.</summary>
    public Tween OnStart(Action action)
    {
        _onStart += action;
        return this;
    }

    /// <summary>Runs once: true when it ran to its end, false when it was killed.</summary>
    public Tween OnEnd(Action<bool> action)
    {
        _onEnd += action;
        return this;
    }

    public void Pause() => IsPaused = true;
    public void Resume() => IsPaused = false;

    /// <summary>Stops where it is. Callbacks and awaiting code run before this returns.</summary>
    public void Kill()
    {
        if (IsRunning)
            Finish(false);
    }

    /// <summary>Jumps to its end, which counts as having run there: callbacks on the way run too, before this returns.</summary>
    /// <remarks>One that repeats for ever ends with the run that it is in.</remarks>
    public void Complete()
    {
        if (!IsRunning)
            return;
        if (_times < 0)
            _times = RunAt(Time) + 1;
        GoTo(Duration);
    }

    // For the list that runs it and the sequence that it is part of

    /// <summary>The frame in which it was made: time counts from there.</summary>
    internal int BornIn { get; }

    internal bool IsPaused { get; private set; }
    internal bool IsInRealTime { get; private set; }

    /// <summary>What moves it in place of the list.</summary>
    internal Sequence? Sequence { get; private set; }

    internal bool HasStarted { get; private set; }

    /// <summary>Every second run goes backwards.</summary>
    private protected bool GoesBack { get; private set; }

    /// <summary>Where it stands in its own time, waits included.</summary>
    internal double Time { get; private set; }

    internal float WaitSeconds => _wait;

    internal bool IsOwnerGone => _owner.IsDestroyed;

    /// <summary>The object on whose behalf it runs.</summary>
    internal SceneObject OwnerObject => _owner as SceneObject ?? ((Component)_owner).Object;

    /// <summary>Another tween takes its property away for good.</summary>
    internal bool IsDropped { get; private set; }

    internal void Join(Sequence sequence)
    {
        if (Sequence != null || HasStarted || !IsRunning)
            throw new InvalidOperationException("Only a new tween can become part of a sequence.");
        Sequence = sequence;
    }

    /// <summary>Ends what changes this property, here or in a part.</summary>
    internal virtual void Drop(PropertyKey key)
    {
        if (Key != key)
            return;
        IsDropped = true;
        Kill();
    }

    /// <summary>A moment of a sequence. Parts of a repeated one are shown again after their end.</summary>
    internal void ShowAsPart(double time)
    {
        if (IsDropped || _result == false)
            return;
        if (IsOwnerGone)
            Finish(false);
        else
            GoTo(time);
    }

    /// <summary>Moves to a moment of its own time and ends when that is the last one.</summary>
    internal void GoTo(double time)
    {
        try
        {
            Show(time);
        }
        catch (Exception exception)
        {
            // It would fail again in every frame.
            Log.Exception(exception, _owner);
            Finish(false);
            return;
        }
        if (IsRunning && time >= Duration)
            Finish(true);
    }

    /// <summary>Brings the target to where it is at that moment.</summary>
    void Show(double time)
    {
        Time = Math.Min(time, Duration);
        double inside = Time - _wait;
        if (inside < 0 && !HasStarted)
            return;
        if (!HasStarted)
        {
            HasStarted = true;
            Begin(Key is { } key ? AppHost.Current.Tweens.Hold(key, this) : null);
            _onStart?.Invoke();
            if (_result == false)
                return;
        }
        int run = RunAt(Time);
        float moment = time >= Duration ? RunSeconds : (float)Math.Clamp(inside - run * (double)RunSeconds, 0, RunSeconds);
        Run(run, GoesBack && run % 2 == 1 ? RunSeconds - moment : moment);
    }

    /// <summary>The property that it changes, if no other tween may do so at the same time.</summary>
    internal virtual PropertyKey? Key => null;

    /// <summary>Length of one run.</summary>
    private protected abstract float RunSeconds { get; }

    /// <summary>Once, when the wait is over: reads where the target is.</summary>
    /// <param name="replaced">What changed the same property until now.</param>
    private protected virtual void Begin(Tween? replaced) { }

    /// <param name="run">Counts the repeats, from 0.</param>
    /// <param name="moment">Seconds from the beginning of a run; goes down in one that goes backwards.</param>
    private protected abstract void Run(int run, float moment);

    private protected virtual void Finish(bool completed)
    {
        if (_result != null)
            return;
        _result = completed;
        if (Sequence == null)
            AppHost.Current.Tweens.Release(this);
        foreach (var action in Delegate.EnumerateInvocationList(_onEnd))
            Guard.Run(action, completed);
        _ended?.SetResult(completed);
    }

    int RunAt(double time)
    {
        float seconds = RunSeconds;
        if (seconds <= 0)
            return 0;
        int run = (int)Math.Max(0, (time - _wait) / seconds);
        return _times < 0 ? run : Math.Min(run, _times - 1);
    }
}
