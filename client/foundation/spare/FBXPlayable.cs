namespace Corvane;

/// <summary>Plays the states of a model that consists of several parts. Each state mixes permanent movements with random ones.</summary>
/// <remarks>FBXPlayable.Data.cs describes parts and states. <see cref="FBXPlayableBehaviour"/> mixes the movements of one object.</remarks>
public sealed partial class FBXPlayable : Component, IAnimation, IUpdate
{
    /// <summary>The objects that <see cref="AnimationPart.original"/> functions have created.</summary>
    readonly Dictionary<Func<SceneObject>, SceneObject> _instancing = [];

    /// <summary>The index of the state that was played last, or -1 for none.</summary>
    int _currentState = -1;

    /// <summary>The run of that state. Null if it moves no part.</summary>
    Playback? _playback;

    public AnimationPart[] parts { get; init; } = [];

    public State[] states { get; init; } = [];

    /// <summary>The index of the first state to play, or -1 for none.</summary>
    public int state { get; init; } = -1;

    public IEnumerable<string> StateNames => states.Select(entry => entry.name);

    public string? StateName => states.ElementAtOrDefault(_currentState)?.name;

    /// <summary>The time since the state began, in seconds, or 0 if nothing is playing. It continues after the end of the state.</summary>
    public double PlayerTime => _playback?.Time ?? 0;

    public State? FindState(string name) => Array.Find(states, entry => entry.name == name);

    public AnimationPart? FindPart(string name) => Array.Find(parts, part => part.name == name);

    /// <summary>Plays a state. Does nothing if it was the last one played, even if it has ended. A name that no state has stops the model.</summary>
    /// <param name="done">Called at the end of the state, but not if another state interrupts it.</param>
    public void Play(string name, float time = 0, Action? done = null, float speed = 1)
    {
        int index = Array.FindIndex(states, entry => entry.name == name);
        if (index != _currentState)
            Setup(index, time, done, speed);
    }

    /// <summary>Stops the model in one pose of the current state. Only the clips pause: the state still ends, and calls back, at its normal time.</summary>
    public void PauseAt(double time) => _playback?.PauseAt(time);

    public IAwaitable WaitForEnd() => _playback is { HasEnded: false } playing && IsRunning ? playing.WaitForEnd() : AlwaysAwaitable.Instance;

    /// <summary>Returns the object of a part. Parts with the same <see cref="AnimationPart.original"/> share one object, created by the first call.</summary>
    public SceneObject? GetInstance(AnimationPart part)
    {
        if (part.rig != null || part.original == null)
            return part.rig;
        if (_instancing.TryGetValue(part.original, out var known))
            return known;
        var copy = Object.AddChild(part.original());
        // The suffix tells created objects from those that belong to the model. The rotation turns their fronts towards the camera.
        copy.Name += "/t";
        copy.WorldRotation = FBXAnimationController.CopyRotation;
        return _instancing[part.original] = copy;
    }

    void IUpdate.Update() => _playback?.Advance(App.Clock.Delta);

    protected override void OnCreate()
    {
        // Play may have been called before.
        if (_playback != null)
            return;
        ShowOnly([]);
        Setup(state, startTime: 0, done: null, speed: 1);
    }

    protected override void OnDisable() => _playback?.TakeEnd()?.Callback();

    protected override void OnDestroy() => Reset();

    /// <summary>Starts a state, even if it is already playing. A negative index stops the model.</summary>
    void Setup(int index, float startTime, Action? done, float speed)
    {
        _currentState = index;
        var interrupted = _playback?.TakeEnd();
        Reset();
        if (index >= 0)
            Begin(states[index], startTime, done, speed);
        // This comes last, because the callback may immediately play the next state.
        interrupted?.Callback();
    }

    void Begin(State next, float startTime, Action? done, float speed)
    {
        // Several parts can share an object, which then mixes the movements of all of them.
        var movements = (from entry in next.animations
                         let part = parts.ElementAtOrDefault((int)entry.animation)
                         where part != null
                         let thing = GetInstance(part)
                         where thing != null
                         group (entry, part) by thing).ToList();
        ShowOnly(movements.ConvertAll(group => group.Key));
        if (movements.Count > 0)
            _playback = new(next, movements, startTime, speed, done);
    }

    /// <summary>Shows the objects that a state moves, and hides those of all other parts. Creates missing objects.</summary>
    void ShowOnly(List<SceneObject> moving)
    {
        foreach (var thing in parts.Select(GetInstance))
            thing?.Active = moving.Contains(thing);
    }

    void Reset() => Utils.Take(ref _playback)?.Stop();

    /// <summary>One run of a state. It ends with its longest clip, but the movements continue until another state is played.</summary>
    sealed class Playback
    {
        readonly List<FBXPlayableBehaviour> _blenderPlayableList = [];
        readonly float _animationLength;

        /// <summary>Completes when the state ends or is interrupted. Null if nobody waits for that.</summary>
        CallbackAwaitable? _end;

        public Playback(State state, IEnumerable<IGrouping<SceneObject, (Animation, AnimationPart)>> movements, float startTime, float speed, Action? done)
        {
            Time = startTime;
            FinishCallback = done;
            foreach (var group in movements)
            {
                var model = group.Key.GetBelow<ModelParts>(inactive: true)?.Object ?? group.Key;
                var behaviour = new FBXPlayableBehaviour(model.GetOrAdd<ClipPlayer>(), state, group, startTime, speed, Random.Shared);
                behaviour.Start(() => Time);
                _blenderPlayableList.Add(behaviour);
            }
            _animationLength = _blenderPlayableList.Max(behaviour => behaviour.Length);
        }

        /// <summary>The time since the state began, in seconds.</summary>
        public float Time { get; private set; }

        public bool HasEnded { get; private set; }

        Action? FinishCallback { get; }

        public IAwaitable WaitForEnd() => _end ??= new();

        /// <summary>Returns what must be called back at the end of the state, and forgets it, so that it is called only once.</summary>
        public CallbackAwaitable? TakeEnd() => Utils.Take(ref _end);

        public void Advance(float seconds)
        {
            Time += seconds;
            if (HasEnded || Time <= _animationLength)
                return;
            HasEnded = true;
            // Taken first, because the callback may play another state, which interrupts this one.
            var ended = TakeEnd();
            FinishCallback?.Invoke();
            ended?.Callback();
        }

        public void PauseAt(double time) => _blenderPlayableList.ForEach(behaviour => behaviour.PauseAt(time));

        public void Stop() => _blenderPlayableList.ForEach(behaviour => behaviour.Stop());
    }
}
