namespace Corvane;

/// <summary>Plays the animation states of a model, one at a time. Looping clips repeat until another state is played.</summary>
public sealed class FBXAnimationController(params FBXState[] states) : Component, IAnimation, IUpdate
{
    /// <summary>The world rotation of objects that <see cref="FBXState.original"/> creates. It turns their fronts towards the camera.</summary>
    internal static readonly Quaternion CopyRotation = Rotation.FromDegrees(0, -45, 0);

    readonly List<PlayingClip> _clipPlayables = [];
    ClipPlayer? _player;
    SceneObject? _currentRoot;
    bool _isCopy;
    CallbackAwaitable? _end;

    /// <summary>The time since the state began or last repeated, in seconds. The speed of the clips doesn't affect it.</summary>
    double _time;

    float _animationLength;

    /// <summary>The maximum random start time in seconds. It prevents models of the same kind from moving in step.</summary>
    public float animationOffset { get; init; }

    /// <summary>The index of the first state to play, or -1 for none.</summary>
    public int state { get; init; } = -1;

    public IEnumerable<string> StateNames => states.Select(state => state.name);

    public string? StateName => states.ElementAtOrDefault(CurrentState)?.name;

    /// <summary>The time since the state began or last repeated, in seconds, or 0 if nothing is playing.</summary>
    public double PlayerTime => IsPlaying ? _time : 0;

    bool IsPlaying { get; set; }

    int CurrentState { get; set; } = -1;

    Action? FinishCallback { get; set; }

    /// <summary>Adds a controller to a model built from the assets, or returns the existing one. Returns null if the model has no animations.</summary>
    public static FBXAnimationController? AddTo(SceneObject model) =>
        model.GetBelow<ModelParts>(inactive: true) is { Model: { Clips.Count: > 0 } source } parts
            ? parts.Object.Get<FBXAnimationController>()
                ?? parts.Object.Add(new FBXAnimationController(ModelStates.Of(source)) { state = 0, animationOffset = 10 })
            : null;

    public FBXState? FindState(string name) => Array.Find(states, state => state.name == name);

    public void Play(string name, float time = 0, Action? done = null, float speed = 1)
    {
        int index = IndexOf(name);
        if (!IsPlaying || index != CurrentState)
            Setup(index, time, done, speed);
    }

    /// <summary>Plays a state like <see cref="Play"/>, but starts it again if it is already playing.</summary>
    public void PlayForce(string name, float time = 0, Action? done = null, float speed = 1) => Setup(IndexOf(name), time, done, speed);

    /// <summary>Stops the model in one pose of the current state.</summary>
    /// <param name="time">The time of the pose since the beginning of the clips, in seconds.</param>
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

    /// <summary>Starts a state.</summary>
    /// <param name="stateIndex">The index of the state. A negative one stops the model in its current pose.</param>
    /// <param name="startTime">The point in the animation at which the state starts, in seconds.</param>
    /// <param name="done">Called each time the state ends, until another one is played or the model is hidden.</param>
    /// <param name="speed">The speed of the clips. 1 is normal.</param>
    public void Setup(int stateIndex, float startTime, Action? done, float speed)
    {
        var replaced = _end;
        _end = null;
        var (player, before) = (_player, Array.Empty<PlayingClip>());
        if (BlendsInto(stateIndex))
        {
            // The old clips are removed when the transition to the new state has ended.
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
        // This comes last, because the callback may immediately play the next state.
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

    /// <summary>Returns whether the transition to a state is smooth. A state that shows an object of its own appears immediately.</summary>
    bool BlendsInto(int stateIndex) => IsRunning && stateIndex >= 0 && stateIndex < states.Length && states[stateIndex] is { root: null, original: null };

    /// <summary>Fades from the clips of the previous state to those of the current one.</summary>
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

    /// <summary>Shows the object that belongs to the new state, and hides that of the previous one.</summary>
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

    /// <summary>Returns the clip player of the model that a state animates, and creates it if necessary.</summary>
    ClipPlayer GetAnimator(FBXState state) =>
        (state.root?.GetBelow<ModelParts>()?.Object ?? Object.GetBelow<ModelParts>()?.Object ?? Object).GetOrAdd<ClipPlayer>();
}
