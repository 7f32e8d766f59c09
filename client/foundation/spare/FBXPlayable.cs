namespace Corvane;

/// <summary>Plays the states of a model that is made of several others. In each, movements that go on all the time mix with some that come by chance.</summary>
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

    /// <summary>Which state it begins with; -1 for none.</summary>
    public int state { get; init; } = -1;

    /// <summary>Draws the movements that come by chance.</summary>
    public Random Chance { get; init; } = Random.Shared;

    public IEnumerable<string> StateNames => states.Select(entry => entry.name);

    public string? StateName => states.ElementAtOrDefault(_currentState)?.name;

    /// <summary>Seconds into the state. It runs on beyond its end; 0 while nothing plays.</summary>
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

    /// <summary>The object that shows a part. It is made once, also for several parts.</summary>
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
        // Once: the movements themselves go on.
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
        // Last, because who waited may play the next state at once.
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
        (_time, _initialize) = (startTime, entries.Count > 0);
    }

    void Reset()
    {
        (_initialize, _hasEnded, _animationLength, _finishCallback) = (false, false, 0, null);
        foreach (var behaviour in _blenderPlayableList)
        {
            behaviour.Player.BeforePose = null;
            behaviour.Player.Clear();
        }
        _blenderPlayableList.Clear();
    }
}
