namespace Engine;

/// <summary>Leads an animator through the states of its graph: takes transitions, raises the events of clips, and recognises their end.</summary>
/// <remarks>
/// Callbacks, and code that awaits a state, run at once. They may set inputs or switch to yet another state. So each step does only one thing, and
/// everything that must be consistent is done before others are told about it.
/// </remarks>
sealed class GraphPlayer
{
    /// <summary>The maximum number of steps per frame, because states without duration could form an endless loop. The rest follows in the next one.</summary>
    const int MostSteps = 100;

    readonly Animator _animator;
    readonly ClipClock _clock;
    readonly AnimatorPose _pose;
    readonly AnimatorInputs _inputs = new();

    /// <summary>The clock time at which an input has changed or a state has begun. Null if transitions were checked since then.</summary>
    double? _changedAt;

    /// <summary>The clock time at which the next event or the end of the clip is due, unless something changes before.</summary>
    double _nextDue;

    /// <summary>Creates a player that begins with the first state of the graph.</summary>
    /// <param name="animator">The animator.</param>
    /// <param name="graph">The state machine.</param>
    /// <param name="clock">The position in the clip of the current state.</param>
    /// <param name="pose">Shows the current state.</param>
    public GraphPlayer(Animator animator, AnimatorGraph graph, ClipClock clock, AnimatorPose pose)
    {
        _animator = animator;
        _clock = clock;
        _pose = pose;
        Graph = graph;
        Current = Begin(graph.States[0], 0);
    }

    public AnimatorGraph Graph { get; private set; }

    /// <summary>The current state. While one state blends into the next, this is already the next one.</summary>
    public PlayingState Current { get; private set; }

    /// <summary>The last call of <c>PlayAsync</c>, which may have completed. Null if there was none.</summary>
    public AwaitedPlay? Awaited { get; set; }

    /// <summary>Continues with the state of the same name in another graph.</summary>
    public void ReplaceGraph(AnimatorGraph graph)
    {
        string name = Current.State.Name;
        Current.State = graph.Find(name) ?? throw new ArgumentException($"The new graph has no state '{name}'.");
        Graph = graph;
    }

    public void Start()
    {
        _clock.Start();
        // Inputs may have been set long before the animator could run. Their transitions happen now, not in the past.
        _changedAt = _clock.Now;
        Current.BlendStart = _clock.Now;
    }

    public void Stop()
    {
        // The animator last ran in the previous frame, so the time that has passed since then doesn't count.
        _clock.Stop();
        Awaited?.End(false);
    }

    /// <summary>Sets an input. The next call of <see cref="Advance"/> takes the transition that this makes possible.</summary>
    public void SetInput(string name, float value)
    {
        _inputs[name] = value;
        // If the clock isn't running yet, the time of its start counts instead.
        if (_clock.IsRunning)
            _changedAt = _clock.Now;
    }

    /// <summary>Continues at another position in the current clip, in seconds. Must also be called when the clock's rate has changed.</summary>
    public void SetPosition(double position)
    {
        Current.SetPosition(position);
        _nextDue = double.NegativeInfinity;
    }

    /// <summary>Does everything that is due, one after another: transitions, events and the end of the clip.</summary>
    public void Advance()
    {
        // True in most frames. With hundreds of animators, it matters that they check nothing else.
        if (_changedAt == null && _clock.Now < _nextDue)
            return;
        // Stays like this if a callback throws an exception or steps are left, so that the next frame continues.
        _nextDue = double.NegativeInfinity;
        for (int step = 0; step < MostSteps; step++)
            if (!TakeStep())
            {
                _nextDue = Current.NextDue;
                return;
            }
    }

    /// <summary>Raises all events up to the current position in the clip.</summary>
    public void RaiseDueEvents()
    {
        // If an event's callback switches to another state, this also raises the events at the very beginning of that one.
        while (RaiseDueEvent())
        {
        }
    }

    /// <summary>Ends the current state and begins another one, or the same one again.</summary>
    /// <param name="state">The new state.</param>
    /// <param name="moment">The clock time at which it begins. If that is in the past, the state has already run a little.</param>
    public void SwitchTo(AnimatorState state, double moment)
    {
        if (_clock.IsRunning)
            _pose.Leave(Current, blends: state.Blend > 0);
        Current = Begin(state, moment);
        // The new state's own transitions may be possible with the present inputs.
        _changedAt = moment;
        _pose.Change();
        Report(state);
    }

    /// <summary>Puts the clock at the beginning of a state's clip.</summary>
    PlayingState Begin(AnimatorState state, double moment)
    {
        _clock.Rate = _animator.Speed * state.Speed;
        _clock.SetFrom(moment, 0);
        return new(state, _clock, moment);
    }

    void Report(AnimatorState state)
    {
        Awaited?.OnStateEnd();
        // The code that awaited the old state may have called PlayAsync again, so this can be another call.
        Awaited?.OnState(state, hasEnded: false);
        if (_animator.StateChanged is { } changed)
            Guard.Run(changed, state);
    }

    /// <summary>Handles the next thing that is due. Returns false if nothing is due.</summary>
    bool TakeStep() => ApplyChanges() || RaiseDueEvent() || ReachEnd();

    /// <summary>Takes a transition that has become possible because an input has changed or a state has begun. Returns false if there is none.</summary>
    bool ApplyChanges()
    {
        if (_changedAt is not { } moment)
            return false;
        _changedAt = null;
        bool isOver = Current.IsOver;
        if (TakeTransition(moment, isOver))
            return true;
        // PlayAsync may have been called during the very state for which it waits.
        Awaited?.OnState(Current.State, isOver);
        return false;
    }

    bool RaiseDueEvent() => Current.RaiseDueEvent(_animator.Object, _animator.Event);

    /// <summary>Handles the end of the clip, and returns whether it was reached.</summary>
    bool ReachEnd()
    {
        var ended = Current;
        if (ended.TryEnd() is not { } end)
            return false;
        Awaited?.OnStateEnd();
        // The code that awaited the end may already have switched to another state.
        if (Current == ended)
            TakeTransition(end, hasEnded: true);
        return true;
    }

    /// <summary>Takes the first transition whose condition is true. Returns false if there is none.</summary>
    /// <param name="moment">The clock time at which the transition was due. The new state begins at that time.</param>
    /// <param name="hasEnded">Whether the current state has ended.</param>
    bool TakeTransition(double moment, bool hasEnded)
    {
        if (Graph.FindTransition(Current.State, _inputs, hasEnded) is not { } transition)
            return false;
        foreach (string trigger in transition.Triggers)
        {
            _inputs[trigger] = 0;
            Awaited?.OnTrigger(trigger);
        }
        SwitchTo(Graph.Find(transition.To)!, moment);
        return true;
    }
}
