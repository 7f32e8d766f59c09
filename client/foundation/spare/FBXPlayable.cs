namespace Corvane;

/// <summary>Plays the states of a model that consists of several parts. Each state mixes permanent movements with random ones.</summary>
/// <remarks>FBXPlayable.Data.cs describes parts and states. <see cref="FBXPlayableBehaviour"/> mixes the movements of one object.</remarks>
public sealed partial class FBXPlayable : Component, IAnimation, IUpdate
{
    /// <summary>The objects that <see cref="AnimationPart.original"/> functions have created.</summary>
    readonly Dictionary<Func<SceneObject>, SceneObject> _instancing = [];

    int _currentState = -1;

    /// <summary>The playback of the current state. Null if the state moves no part.</summary>
    Playback? _playback;

    /// <summary>Completes when the current state ends, or is interrupted. Null if nobody waits for that.</summary>
    CallbackAwaitable? _end;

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
    public void PauseAt(double time)
    {
        foreach (var behaviour in _playback?.BlenderPlayableList ?? [])
            behaviour.PauseAt(time);
    }

    public IAwaitable WaitForEnd() => _playback is { HasEnded: false } && IsRunning ? _end ??= new() : AlwaysAwaitable.Instance;

    /// <summary>Returns the object of a part. Parts with the same <see cref="AnimationPart.original"/> share one object, created by the first call.</summary>
    public SceneObject? GetInstance(AnimationPart part)
    {
        if (part.rig != null || part.original == null)
            return part.rig;
        if (_instancing.TryGetValue(part.original, out var known))
            return known;
        var copy = Object.AddChild(part.original());
        copy.Name += "/t";
        copy.WorldRotation = FBXAnimationController.CopyRotation;
        return _instancing[part.original] = copy;
    }

    void IUpdate.Update()
    {
        if (_playback is not { } playback)
            return;
        playback.Time += App.Clock.Delta;
        if (playback.HasEnded || playback.Time <= playback.AnimationLength)
            return;
        // The movements continue until another state is played, but the callbacks run only once.
        playback.HasEnded = true;
        var ended = TakeEnd();
        playback.FinishCallback?.Invoke();
        ended?.Callback();
    }

    protected override void OnCreate()
    {
        // Play may have been called before.
        if (_playback != null)
            return;
        ShowOnly([]);
        Setup(state, 0, null, 1);
    }

    protected override void OnDisable() => TakeEnd()?.Callback();

    protected override void OnDestroy() => Reset();

    /// <summary>Returns what must be called back at the end of the state, and forgets it, because a callback may immediately wait for the next end.</summary>
    CallbackAwaitable? TakeEnd() => Utils.Take(ref _end);

    void Setup(int index, float startTime, Action? done, float speed)
    {
        _currentState = index;
        var replaced = TakeEnd();
        Reset();
        if (index >= 0)
            Begin(states[index], startTime, done, speed);
        // This comes last, because the callback may immediately play the next state.
        replaced?.Callback();
    }

    void Begin(State next, float startTime, Action? done, float speed)
    {
        // Each movement has the index of its part. Several parts can share an object, which then mixes the movements of all of them.
        var movements = (from entry in next.animations
                         let part = parts.ElementAtOrDefault((int)entry.animation)
                         where part != null
                         let thing = GetInstance(part)
                         where thing != null
                         group (entry, part) by thing).ToList();
        ShowOnly(movements.ConvertAll(group => group.Key));
        if (movements.Count == 0)
            return;
        var playback = new Playback { Time = startTime, FinishCallback = done };
        foreach (var group in movements)
        {
            var player = (group.Key.GetBelow<ModelParts>(inactive: true)?.Object ?? group.Key).GetOrAdd<ClipPlayer>();
            var behaviour = new FBXPlayableBehaviour(player, next, group, startTime, speed, Random.Shared);
            player.BeforePose = () => behaviour.UpdateWeights(playback.Time);
            playback.BlenderPlayableList.Add(behaviour);
            playback.AnimationLength = MathF.Max(playback.AnimationLength, behaviour.Length);
        }
        _playback = playback;
    }

    /// <summary>Shows the objects that a state moves, and hides those of all other parts.</summary>
    void ShowOnly(List<SceneObject> moving)
    {
        foreach (var thing in parts.Select(GetInstance))
            thing?.Active = moving.Contains(thing);
    }

    void Reset()
    {
        foreach (var behaviour in _playback?.BlenderPlayableList ?? [])
        {
            behaviour.Player.BeforePose = null;
            behaviour.Player.Clear();
        }
        _playback = null;
    }

    /// <summary>One run of a state.</summary>
    sealed class Playback
    {
        /// <summary>The movements of each object that the state moves.</summary>
        public List<FBXPlayableBehaviour> BlenderPlayableList { get; } = [];

        /// <summary>The duration of the longest clip, in seconds.</summary>
        public float AnimationLength { get; set; }

        /// <summary>The time since the state began, in seconds.</summary>
        public float Time { get; set; }

        public bool HasEnded { get; set; }

        public Action? FinishCallback { get; init; }
    }
}
