namespace Corvane;

/// <summary>Plays the states of a model that consists of several parts. Each state mixes permanent movements with random ones.</summary>
public sealed partial class FBXPlayable : Component, IAnimation, IUpdate
{
    readonly Dictionary<Func<SceneObject>, SceneObject> _instancing = [];
    readonly HashSet<SceneObject> _spawnParts = [];
    readonly List<FBXPlayableBehaviour> _blenderPlayableList = [];
    bool _initialize, _hasEnded;
    int _currentState = -1;
    float _time, _animationLength;
    Action? _finishCallback;
    CallbackAwaitable? _end;

    public AnimationPart[] parts { get; init; } = [];

    public State[] states { get; init; } = [];

    /// <summary>The index of the first state to play, or -1 for none.</summary>
    public int state { get; init; } = -1;

    /// <summary>The random generator that chooses the random movements.</summary>
    public Random Chance { get; init; } = Random.Shared;

    public IEnumerable<string> StateNames => states.Select(entry => entry.name);

    public string? StateName => states.ElementAtOrDefault(_currentState)?.name;

    /// <summary>The time since the state began, in seconds, or 0 if nothing is playing. It continues after the end of the state.</summary>
    public double PlayerTime => _initialize && _blenderPlayableList.Count > 0 ? _time : 0;

    public State? FindState(string name) => Array.Find(states, entry => entry.name == name);

    public AnimationPart? FindPart(string name) => Array.Find(parts, part => part.name == name);

    public void Play(string name, float time = 0, Action? done = null, float speed = 1)
    {
        int index = Array.FindIndex(states, entry => entry.name == name);
        if (index != _currentState)
            Setup(index, time, done, speed);
    }

    public void PauseAt(double time)
    {
        foreach (var behaviour in _blenderPlayableList)
            behaviour.PauseAt(time);
    }

    public IAwaitable WaitForEnd() => _initialize && !_hasEnded && IsRunning ? _end ??= new() : AlwaysAwaitable.Instance;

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
        if (!_initialize)
            return;
        _time += App.Clock.Delta;
        if (_hasEnded || _time <= _animationLength)
            return;
        // The movements continue until another state is played, but the callbacks run only once.
        _hasEnded = true;
        var ended = _end;
        _end = null;
        _finishCallback?.Invoke();
        ended?.Callback();
    }

    protected override void OnCreate()
    {
        if (_initialize)
            return;
        foreach (var part in parts)
            if (GetInstance(part) is { } thing)
            {
                _spawnParts.Add(thing);
                thing.Active = false;
            }
        Setup(state, 0, null, 1);
    }

    protected override void OnDisable()
    {
        var hidden = _end;
        _end = null;
        hidden?.Callback();
    }

    protected override void OnDestroy() => Reset();

    void Setup(int index, float startTime, Action? done, float speed)
    {
        _currentState = index;
        var replaced = _end;
        _end = null;
        Reset();
        if (index >= 0)
        {
            _finishCallback = done;
            Begin(states[index], startTime, speed);
        }
        // This comes last, because the callback may immediately play the next state.
        replaced?.Callback();
    }

    void Begin(State playing, float startTime, float speed)
    {
        var entries = (from entry in playing.animations
                       let part = parts.ElementAtOrDefault((int)entry.animation)
                       where part != null
                       let thing = GetInstance(part)
                       where thing != null
                       group (entry, part) by thing).ToList();
        foreach (var thing in _spawnParts.Union(entries.Select(group => group.Key)).ToList())
        {
            _spawnParts.Add(thing);
            thing.Active = entries.Exists(group => group.Key == thing);
        }
        foreach (var group in entries)
        {
            var player = (group.Key.GetBelow<ModelParts>(inactive: true)?.Object ?? group.Key).GetOrAdd<ClipPlayer>();
            var behaviour = new FBXPlayableBehaviour(player, playing, group, startTime, speed, Chance);
            player.BeforePose = () => behaviour.UpdateWeights(_time);
            _blenderPlayableList.Add(behaviour);
            _animationLength = MathF.Max(_animationLength, behaviour.Length);
        }
        _time = startTime;
        _initialize = entries.Count > 0;
    }

    void Reset()
    {
        _initialize = false;
        _hasEnded = false;
        _animationLength = 0;
        _finishCallback = null;
        foreach (var behaviour in _blenderPlayableList)
        {
            behaviour.Player.BeforePose = null;
            behaviour.Player.Clear();
        }
        _blenderPlayableList.Clear();
    }
}
