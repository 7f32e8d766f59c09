namespace Corvane;

/// <summary>Plays the states of a model that consists of several parts. Each state mixes permanent movements with random ones.</summary>
/// <remarks>FBXPlayable.Data.cs describes parts and states. <see cref="FBXPlayback"/> is one run of a state.</remarks>
public sealed partial class FBXPlayable : Component, IAnimation, IUpdate
{
    /// <summary>The objects that <see cref="AnimationPart.original"/> functions have created.</summary>
    readonly Dictionary<Func<SceneObject>, SceneObject> _instancing = [];

    /// <summary>The index of the state that was played last, or -1 for none.</summary>
    int _currentState = -1;

    /// <summary>The run of that state. Null if it moves no part.</summary>
    FBXPlayback? _playback;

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

    public IAwaitable WaitForEnd() => _playback != null && IsRunning ? _playback.WaitForEnd() : AlwaysAwaitable.Instance;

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
        // If Play was called before, the model already shows that state.
        if (_playback != null)
            return;
        Array.ForEach(parts, part => GetInstance(part)?.Active = false);
        Setup(state, startTime: 0, done: null, speed: 1);
    }

    // While the model is hidden, the state doesn't continue, so its end might never come.
    protected override void OnDisable() => _playback?.StopWaiting();

    protected override void OnDestroy() => Reset();

    /// <summary>Starts a state, even if it is already playing. A negative index stops the model.</summary>
    void Setup(int index, float startTime, Action? done, float speed)
    {
        var interrupted = _playback;
        Reset();
        _currentState = index;
        if (index >= 0)
            Begin(states[index], startTime, done, speed);
        // This comes last, because the code that waits may immediately play the next state.
        interrupted?.StopWaiting();
    }

    void Begin(State next, float startTime, Action? done, float speed)
    {
        var objects = Array.ConvertAll(parts, GetInstance);
        // Several parts can share an object, which then mixes the movements of all of them.
        var movements = (from entry in next.animations
                         let index = (int)entry.animation
                         let thing = objects.ElementAtOrDefault(index)
                         where thing != null
                         group (entry, parts[index]) by thing).ToList();
        foreach (var thing in objects)
            thing?.Active = movements.Exists(group => group.Key == thing);
        if (movements.Count > 0)
            _playback = new(next, movements, startTime, speed, done);
    }

    void Reset() => Utils.Take(ref _playback)?.Stop();
}
