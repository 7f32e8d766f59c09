namespace Corvane;

/// <summary>Plays the states of a model, one at a time and over and over.</summary>
public sealed class FBXAnimationController(params FBXState[] states) : Component, IAnimation, IUpdate
{
    /// <summary>A copy turns its front to the camera, wherever its parent looks.</summary>
    internal static readonly Quaternion CopyRotation = Rotation.FromDegrees(0, -45, 0);

    readonly List<PlayingClip> _clipPlayables = [];
    ClipPlayer? _player;
    SceneObject? _currentRoot;
    bool _isCopy;
    CallbackAwaitable? _end;

    /// <summary>Runs on past the clips' own times, which follow their speed: the end comes when the longest clip would end at normal speed.</summary>
    double _time;

    float _animationLength;

    /// <summary>Models of one kind begin up to so many seconds apart, or a herd would move as one.</summary>
    public float animationOffset { get; init; }

    /// <summary>Which state it begins with; -1 for none.</summary>
    public int state { get; init; } = -1;

    public IEnumerable<string> StateNames => states.Select(state => state.name);

    public string? StateName => states.ElementAtOrDefault(CurrentState)?.name;

    /// <summary>Seconds into the state; 0 while nothing plays.</summary>
    public double PlayerTime => IsPlaying ? _time : 0;

    bool IsPlaying { get; set; }

    int CurrentState { get; set; } = -1;

    Action? FinishCallback { get; set; }

    /// <summary>Brings a model to life that the asset store has built. Null when nothing of it can move.</summary>
    public static FBXAnimationController? AddTo(SceneObject model) =>
        model.GetBelow<ModelParts>(inactive: true) is { Model: { Clips.Count: > 0 } source } parts
            ? parts.Object.Get<FBXAnimationController>() ?? parts.Object.Add(new FBXAnimationController(ModelStates.Of(source)) { state = 0, animationOffset = 10 })
            : null;

    public FBXState? FindState(string name) => Array.Find(states, state => state.name == name);

    public void Play(string name, float time = 0, Action? done = null, float speed = 1)
    {
        int index = IndexOf(name);
        if (!IsPlaying || index != CurrentState)
            Setup(index, time, done, speed);
    }

    /// <summary>Begins the state again if it is playing already.</summary>
    public void PlayForce(string name, float time = 0, Action? done = null, float speed = 1) => Setup(IndexOf(name), time, done, speed);

    /// <summary>Freezes the model as it is at that time of its state.</summary>
    public void PauseAt(double time)
    {
        foreach (var clip in _clipPlayables)
            (clip.Paused, clip.Time) = (true, (float)time);
    }

    public void PlayAt(double time)
    {
        foreach (var clip in _clipPlayables)
            (clip.Time, clip.Paused) = ((float)time, false);
    }

    public IAwaitable WaitForEnd() => IsPlaying && IsRunning ? _end ??= new() : AlwaysAwaitable.Instance;

    /// <param name="stateIndex">Negative stops the model as it stands.</param>
    /// <param name="startTime">In seconds.</param>
    /// <param name="done">Called at each end.</param>
    /// <param name="speed">Of the clips.</param>
    public void Setup(int stateIndex, float startTime, Action? done, float speed)
    {
        var replaced = _end;
        _end = null;
        var (player, before) = (_player, Array.Empty<PlayingClip>());
        if (BlendsInto(stateIndex))
        {
            // They end when the new pose has taken over.
            before = [.. _clipPlayables];
            _clipPlayables.Clear();
        }
        Reset();
        CurrentState = stateIndex;
        if (stateIndex >= states.Length)
            Log.Error($"Can't play state {stateIndex} of {Object.Name} with {states.Length} states", this);
        else if (stateIndex >= 0)
        {
            FinishCallback = done;
            ChangeRoot(states[stateIndex]);
            Start(states[stateIndex], startTime, speed);
            if (before.Length > 0)
                Blend(player!, before);
        }
        // Last, because who waited may play the next state at once.
        replaced?.Callback();
    }

    void IUpdate.Update()
    {
        if (!IsPlaying)
            return;
        _time += App.Clock.Delta;
        if (_time <= _animationLength)
            return;
        _time -= _animationLength;
        var ended = _end;
        _end = null;
        try
        {
            FinishCallback?.Invoke();
        }
        finally
        {
            ended?.Callback();
        }
    }

    protected override void OnCreate()
    {
        if (!IsPlaying)
            Setup(state, RandomOffset, null, 1);
    }

    protected override void OnEnable()
    {
        if (!IsPlaying)
            Setup(CurrentState, RandomOffset, null, 1);
    }

    protected override void OnDisable()
    {
        IsPlaying = false;
        var hidden = _end;
        _end = null;
        hidden?.Callback();
    }

    protected override void OnDestroy() => Reset();

    float RandomOffset => MathUtils.Random(animationOffset);

    int IndexOf(string name) => Array.FindIndex(states, state => state.name == name);

    void Start(FBXState state, float startTime, float speed)
    {
        if (state.totalClips == 0)
            return;
        _player = GetAnimator(state);
        (_time, _animationLength) = (startTime, 0);
        foreach (var clip in state.IterateClips)
        {
            var playing = _player.Add(clip, loops: clip is not ModelClip { Loops: false });
            (playing.Time, playing.Speed) = (startTime, speed);
            _clipPlayables.Add(playing);
            _animationLength = MathF.Max(_animationLength, clip.Seconds);
        }
        IsPlaying = true;
    }

    void Reset()
    {
        IsPlaying = false;
        foreach (var clip in _clipPlayables)
            _player!.Remove(clip);
        _clipPlayables.Clear();
    }

    /// <summary>Only poses of the model itself blend: another object in its place just appears.</summary>
    bool BlendsInto(int stateIndex) => IsRunning && stateIndex >= 0 && stateIndex < states.Length && states[stateIndex] is { root: null, original: null };

    /// <summary>The last pose gives way to the new one.</summary>
    void Blend(ClipPlayer player, PlayingClip[] before)
    {
        var next = _clipPlayables.ToArray();
        this.Animate(0, 1, .2f, share =>
        {
            foreach (var clip in before)
                clip.Weight = 1 - share;
            foreach (var clip in next)
                clip.Weight = share;
        }, Ease.InOutSine).OnEnd(_ =>
        {
            foreach (var clip in before)
                player.Remove(clip);
            foreach (var clip in next)
                clip.Weight = 1;
        });
    }

    /// <summary>Shows what belongs to the state, and hides what belonged to the one before.</summary>
    void ChangeRoot(FBXState state)
    {
        var root = state.root;
        if (_currentRoot == root)
            return;
        bool isCopy = root == null && state.original != null;
        if (isCopy)
        {
            root = Object.AddChild(state.original!());
            root.WorldRotation = CopyRotation;
        }
        if (_isCopy)
            _currentRoot.Alive()?.Destroy();
        else
            _currentRoot.Alive()?.Active = false;
        (_currentRoot, _isCopy) = (root, isCopy);
        root?.Active = true;
    }

    /// <summary>Clips move the model that lies on their player's object or below it.</summary>
    ClipPlayer GetAnimator(FBXState state) =>
        (state.root?.GetBelow<ModelParts>()?.Object ?? Object.GetBelow<ModelParts>()?.Object ?? Object).GetOrAdd<ClipPlayer>();
}
