namespace Engine;

/// <summary>Changes a value over time. It starts in the frame in which it is created, unless it is added to a <see cref="Engine.Sequence"/>.</summary>
/// <remarks>
/// <para>When the tween of a property starts, it replaces the running tween of the same property.
/// A tween is killed if its target is destroyed, but goes on while the target is inactive.
/// With a duration of 0, it sets the value before the current frame is drawn.</para>
/// <para>Creating a tween allocates memory, running it doesn't.</para>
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
        CreatedInFrame = App.Clock.Frame;
        AppHost.Current.Tweens.Add(this);
    }

    /// <summary>Whether the tween hasn't ended yet. Also true while it is delayed or paused.</summary>
    public bool IsRunning => _result == null;

    /// <summary>A task that completes when the tween ends: with true if it ran to its end, with false if it was killed.</summary>
    public Task<bool> Ended => _result is { } result ? Task.FromResult(result) : (_ended ??= new()).Task;

    /// <summary>The total duration in seconds, including the delay and all repeats.</summary>
    public float Duration => _wait + (_times < 0 ? float.PositiveInfinity : _times * RunSeconds);

    /// <summary>The tween's current time in seconds, including the delay. Setting it makes the tween jump to that time.</summary>
    public float Elapsed
    {
        get => (float)Time;
        set
        {
            if (IsRunning)
                GoTo(Math.Max(0, value));
        }
    }

    /// <summary>Delays the start by a number of seconds.</summary>
    public Tween After(float seconds)
    {
        _wait = Math.Max(0, seconds);
        return this;
    }

    /// <summary>Sets how many times the tween runs; -1 repeats it for ever. With <paramref name="backAndForth"/>, every second run goes backwards.</summary>
    public Tween Repeat(int times = -1, bool backAndForth = false)
    {
        _times = times;
        GoesBack = backAndForth;
        return this;
    }

    /// <summary>Makes the tween ignore <see cref="Clock.Scale"/>, so that it also runs while the game is paused.</summary>
    public Tween InRealTime()
    {
        IsInRealTime = true;
        return this;
    }

    /// <summary>Adds a method to call when the tween starts, after the delay.</summary>
    public Tween OnStart(Action action)
    {
        _onStart += action;
        return this;
    }

    /// <summary>Adds a method to call when the tween ends: with true if it ran to its end, with false if it was killed.</summary>
    public Tween OnEnd(Action<bool> action)
    {
        _onEnd += action;
        return this;
    }

    public void Pause() => IsPaused = true;
    public void Resume() => IsPaused = false;

    /// <summary>Stops the tween and leaves the value as it is. Callbacks and code that awaits the tween run before this method returns.</summary>
    public void Kill()
    {
        if (IsRunning)
            Finish(false);
    }

    /// <summary>Jumps to the end of the tween. Its callbacks run before this method returns, as if the tween had run to its end.</summary>
    /// <remarks>A tween that repeats for ever jumps to the end of its current run.</remarks>
    public void Complete()
    {
        if (!IsRunning)
            return;
        if (_times < 0)
            _times = RunAt(Time) + 1;
        GoTo(Duration);
    }

    // Used by TweenList and Sequence

    /// <summary>The number of the frame in which the tween was created. The tween's time starts to pass in the next frame.</summary>
    internal int CreatedInFrame { get; }

    internal bool IsPaused { get; private set; }
    internal bool IsInRealTime { get; private set; }

    /// <summary>The sequence that runs this tween, or null if it runs on its own.</summary>
    internal Sequence? Sequence { get; private set; }

    internal bool HasStarted { get; private set; }

    /// <summary>Whether every second run goes backwards.</summary>
    private protected bool GoesBack { get; private set; }

    /// <summary>The current time of the tween in seconds, including its delay.</summary>
    internal double Time { get; private set; }

    internal float WaitSeconds => _wait;

    internal bool IsOwnerGone => _owner.IsDestroyed;

    /// <summary>The object to which the tween belongs.</summary>
    internal SceneObject OwnerObject => _owner as SceneObject ?? ((Component)_owner).Object;

    /// <summary>Whether another tween has taken over the property, so that this one may not change it again.</summary>
    internal bool IsDropped { get; private set; }

    internal void Join(Sequence sequence)
    {
        if (Sequence != null || HasStarted || !IsRunning)
            throw new InvalidOperationException("Only a new tween can become part of a sequence.");
        Sequence = sequence;
    }

    /// <summary>Ends the tween if it changes the given property. A sequence only ends the part that changes it.</summary>
    internal virtual void Drop(PropertyKey key)
    {
        if (Key != key)
            return;
        IsDropped = true;
        Kill();
    }

    /// <summary>Moves the tween to a time. Called by the sequence that runs the tween. Also works after it has ended, because sequences can repeat.</summary>
    internal void ShowAsPart(double time)
    {
        if (IsDropped || _result == false)
            return;
        if (IsOwnerGone)
            Finish(false);
        else
            GoTo(time);
    }

    /// <summary>Moves the tween to a time in seconds, including its delay. Ends it if the time has reached its <see cref="Duration"/>.</summary>
    internal void GoTo(double time)
    {
        try
        {
            Show(time);
        }
        catch (Exception exception)
        {
            // A tween that fails would fail again in every frame, so it ends here.
            Log.Exception(exception, _owner);
            Finish(false);
            return;
        }
        if (IsRunning && time >= Duration)
            Finish(true);
    }

    /// <summary>Applies the tween's value at the given time to the target. Starts the tween if its delay has just ended.</summary>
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

    /// <summary>The property that the tween changes. Null for a sequence, whose parts have their own, and for tweens that only call a method.</summary>
    internal virtual PropertyKey? Key => null;

    /// <summary>The duration of one run in seconds, without delay and repeats.</summary>
    private protected abstract float RunSeconds { get; }

    /// <summary>Called once, when the delay is over. Derived classes read the target's current value here.</summary>
    /// <param name="replaced">The tween that changed the same property until now, or null.</param>
    private protected virtual void Begin(Tween? replaced) { }

    /// <summary>Sets the target to the value that belongs to a moment of a run.</summary>
    /// <param name="run">The index of the run: 0 for the first, 1 for its first repeat.</param>
    /// <param name="moment">The position within the run, in seconds. In a run that goes backwards, it decreases from <see cref="RunSeconds"/> to 0.</param>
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
