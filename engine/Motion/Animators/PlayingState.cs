namespace Engine;

/// <summary>The state that an animator is in: the position in its clip, the clip's events, and its end.</summary>
/// <remarks>The animator creates a new instance whenever it enters a state, even if that is the same one again.</remarks>
/// <param name="state">The state.</param>
/// <param name="clock">The animator's clock, which is at the beginning of the state's clip.</param>
/// <param name="start">The clock time at which the state begins.</param>
sealed class PlayingState(AnimatorState state, ClipClock clock, double start)
{
    readonly ClipEvents _events = new() { Clip = state.Clip };

    /// <summary>Whether the clip has reached its end at least once.</summary>
    bool _hasEnded;

    /// <summary>The state. It can be replaced by one with another clip, which continues with the event at the same index.</summary>
    public AnimatorState State
    {
        get;
        set
        {
            field = value;
            _events.Clip = value.Clip;
        }
    } = state;

    /// <summary>The clock time at which the blend with the previous state began. If the animator was stopped, this is when it went on.</summary>
    public double BlendStart { get; set; } = start;

    /// <summary>The share of the previous state's last pose in the current one. It falls from 1 to 0 during the blend, and is negative later.</summary>
    public float ShareOfPrevious => State.Blend > 0 ? 1 - (float)(clock.Now - BlendStart) / State.Blend : 0;

    /// <summary>The progress in the clip, from 0 to 1.</summary>
    public float Progress => State.Seconds > 0 ? (float)Math.Clamp(clock.Position / State.Seconds, 0, 1) : _hasEnded ? 1 : 0;

    /// <summary>Whether the clip has ended and doesn't begin again.</summary>
    public bool IsOver => _hasEnded && !State.Loops;

    /// <summary>Whether the clip changes the pose in each frame.</summary>
    public bool IsMoving => State.Clip != null && clock.Rate > 0 && !IsOver;

    /// <summary>Whether the clip begins again at its end. One without duration doesn't, because it would end again and again in the same moment.</summary>
    bool Repeats => State is { Loops: true, Seconds: > 0 };

    /// <summary>The position at which the clip ends next, in seconds. Infinite if it has already ended and doesn't repeat.</summary>
    double NextEnd => _hasEnded && !Repeats ? double.PositiveInfinity : State.Seconds;

    /// <summary>The clock time at which the next event or the end of the clip is due. Infinite if nothing will be due.</summary>
    public double NextDue => clock.TimeAt(Math.Min(_events.Due, NextEnd));

    /// <summary>Continues at another position, in seconds. The next event stays the same.</summary>
    public void SetPosition(double position)
    {
        clock.Position = position;
        _hasEnded &= position >= State.Seconds;
    }

    /// <summary>Makes the events from a position on due again, in seconds.</summary>
    public void RepeatEventsFrom(double position) => _events.GoTo(position);

    /// <summary>Raises the next event if it is due, and returns whether it was.</summary>
    /// <inheritdoc cref="ClipEvents.RaiseNext"/>
    public bool RaiseDueEvent(SceneObject target, Action<string>? listener)
    {
        bool isDue = _events.Due <= clock.Position;
        if (isDue)
            _events.RaiseNext(target, listener);
        return isDue;
    }

    /// <summary>Ends the clip if it has reached its end. A looping clip begins again.</summary>
    /// <returns>The clock time of the end, which can be a little in the past. Null if the clip hasn't reached its end.</returns>
    public double? TryEnd()
    {
        double position = clock.Position;
        if (position < NextEnd)
            return null;
        // What follows begins at the exact end, not at this frame. So a series of clips takes as long as all its clips together.
        double end = clock.Rate > 0 ? clock.Now - (position - State.Seconds) / clock.Rate : clock.Now;
        _hasEnded = true;
        if (Repeats)
        {
            clock.SetFrom(end, 0);
            _events.Restart();
        }
        return end;
    }
}
