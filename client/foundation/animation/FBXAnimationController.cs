using System.Diagnostics.CodeAnalysis;

namespace Corvane;

/// <summary>Plays the animation states of a model, one at a time. Looping clips repeat until another state is played.</summary>
public sealed class FBXAnimationController(params FBXState[] states) : Component, IAnimation, IUpdate
{
    /// <summary>The world rotation of objects that <see cref="FBXState.original"/> creates. It turns their fronts towards the camera.</summary>
    internal static readonly Quaternion CopyRotation = Rotation.FromDegrees(0, -45, 0);

    /// <summary>The duration of the transition between two states, in seconds.</summary>
    const float BlendTime = .2f;

    /// <summary>The current state's playback, or null if it has no clips. It stays while the model is hidden, so that the model keeps its pose.</summary>
    Playback? _playback;

    /// <summary>The object that belongs to the current state. Null if the state shows the model itself.</summary>
    SceneObject? _currentRoot;

    /// <summary>Whether <see cref="FBXState.original"/> has created <see cref="_currentRoot"/>, so that it must be destroyed again.</summary>
    bool _isCopy;

    /// <summary>Completes when the current state ends, or is interrupted. Null if nobody waits for that.</summary>
    CallbackAwaitable? _end;

    /// <summary>The maximum random start time in seconds. It prevents models of the same kind from moving in step.</summary>
    public float animationOffset { get; init; }

    /// <summary>The index of the first state to play, or -1 for none.</summary>
    public int state { get; init; } = -1;

    public IEnumerable<string> StateNames => states.Select(state => state.name);

    public string? StateName => states.ElementAtOrDefault(CurrentState)?.name;

    /// <summary>The time since the state began or last repeated, in seconds, or 0 if nothing is playing. The speed of the clips doesn't affect it.</summary>
    public double PlayerTime => IsPlaying ? _playback.Time : 0;

    [MemberNotNullWhen(true, nameof(_playback))]
    bool IsPlaying => _playback is { IsInterrupted: false };

    int CurrentState { get; set; } = -1;

    /// <summary>Adds a controller to a model built from the assets, or returns the existing one. Returns null if the model has no animations.</summary>
    public static FBXAnimationController? AddTo(SceneObject model)
    {
        var parts = model.GetBelow<ModelParts>(inactive: true);
        if (parts is not { Model: { Clips.Count: > 0 } source })
            return null;
        return parts.Object.Get<FBXAnimationController>()
            ?? parts.Object.Add(new FBXAnimationController(ModelStates.Of(source)) { state = 0, animationOffset = 10 });
    }

    public FBXState? FindState(string name) => Array.Find(states, state => state.name == name);

    public void Play(string name, float time = 0, Action? done = null, float speed = 1)
    {
        int index = IndexOf(name);
        if (!IsPlaying || index != CurrentState)
            Setup(index, time, done, speed);
    }

    /// <summary>Plays a state like <see cref="Play"/>, but starts it again if it is already playing.</summary>
    public void PlayForce(string name, float time = 0, Action? done = null, float speed = 1) => Setup(IndexOf(name), time, done, speed);

    /// <summary>Stops the model in one pose of the current state. Only the clips pause: the state still ends, and calls back, at its normal time.</summary>
    /// <param name="time">The time of the pose since the beginning of the clips, in seconds.</param>
    public void PauseAt(double time) => _playback?.MoveTo(time, paused: true);

    /// <summary>Continues the clips of the current state at this time, in seconds.</summary>
    public void PlayAt(double time) => _playback?.MoveTo(time, paused: false);

    public IAwaitable WaitForEnd() => IsPlaying && IsRunning ? _end ??= new() : AlwaysAwaitable.Instance;

    /// <summary>Starts a state.</summary>
    /// <param name="stateIndex">The index of the state. A negative one stops the model in its current pose.</param>
    /// <param name="startTime">The point in the animation at which the state starts, in seconds.</param>
    /// <param name="done">Called each time the state ends, until another one is played or the model is hidden.</param>
    public void Setup(int stateIndex, float startTime, Action? done, float speed)
    {
        var replaced = TakeEnd();
        var previous = _playback;
        _playback = null;
        CurrentState = stateIndex;
        if (states.ElementAtOrDefault(stateIndex) is { } next)
        {
            Begin(next, previous, startTime, done, speed);
        }
        else
        {
            previous?.Remove();
            if (stateIndex >= 0)
                Log.Error($"Can't play state {stateIndex} of {Object.Name} with {states.Length} states", this);
        }
        // This comes last, because the callback may immediately play the next state.
        replaced?.Callback();
    }

    void IUpdate.Update()
    {
        if (!IsPlaying)
            return;
        _playback.Time += App.Clock.Delta;
        if (_playback.Time <= _playback.Length)
            return;
        _playback.Time -= _playback.Length;
        var ended = TakeEnd();
        try
        {
            _playback.FinishCallback?.Invoke();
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
        _playback?.IsInterrupted = true;
        TakeEnd()?.Callback();
    }

    protected override void OnDestroy() => Reset();

    float RandomOffset => MathUtils.Random(animationOffset);

    int IndexOf(string name) => Array.FindIndex(states, state => state.name == name);

    /// <summary>Returns what must be called back at the end of the state, and forgets it, because a callback may immediately wait for the next end.</summary>
    CallbackAwaitable? TakeEnd() => Interlocked.Exchange(ref _end, null);

    /// <summary>Stops the current clips. The model keeps its pose.</summary>
    void Reset()
    {
        _playback?.Remove();
        _playback = null;
    }

    /// <param name="previous">The playback of the previous state, or null. It is removed, after a transition if there is one.</param>
    void Begin(FBXState next, Playback? previous, float startTime, Action? done, float speed)
    {
        // A state that shows an object of its own appears immediately.
        bool blends = IsRunning && next is { root: null, original: null };
        if (!blends)
            previous?.Remove();
        ChangeRoot(next);
        if (next.totalClips > 0)
            _playback = new(GetAnimator(next), next, startTime, speed, done);
        if (blends && previous != null)
            Blend(previous, _playback);
    }

    /// <summary>Fades from the clips of the previous state to those of the current one, and then removes the previous ones.</summary>
    void Blend(Playback previous, Playback? current)
    {
        this.Animate(0, 1, BlendTime, share =>
        {
            previous.SetWeight(1 - share);
            current?.SetWeight(share);
        }, Ease.InOutSine).OnEnd(_ =>
        {
            previous.Remove();
            current?.SetWeight(1);
        });
    }

    /// <summary>Shows the object that belongs to the new state, and hides that of the previous one.</summary>
    void ChangeRoot(FBXState state)
    {
        // If no object is shown, a state with only an original also ends here: its object can replace another one, but not the model itself.
        if (_currentRoot == state.root)
            return;
        bool isCopy = state is { root: null, original: not null };
        var root = isCopy ? Object.AddChild(state.original!()) : state.root;
        if (isCopy)
            root!.WorldRotation = CopyRotation;
        if (_isCopy)
            _currentRoot.Alive()?.Destroy();
        else
            _currentRoot.Alive()?.Active = false;
        _currentRoot = root;
        _isCopy = isCopy;
        root?.Active = true;
    }

    /// <summary>Returns the clip player of the model that a state animates, and creates it if necessary.</summary>
    ClipPlayer GetAnimator(FBXState state)
    {
        var model = state.root?.GetBelow<ModelParts>() ?? Object.GetBelow<ModelParts>();
        return (model?.Object ?? Object).GetOrAdd<ClipPlayer>();
    }

    /// <summary>One run of a state. All of its clips play at the same time.</summary>
    sealed class Playback
    {
        readonly ClipPlayer _player;
        readonly List<PlayingClip> _clips = [];

        public Playback(ClipPlayer player, FBXState state, float startTime, float speed, Action? done)
        {
            _player = player;
            Time = startTime;
            FinishCallback = done;
            foreach (var clip in state.IterateClips)
            {
                var playing = player.Add(clip, loops: clip is not ModelClip { Loops: false });
                playing.Time = startTime;
                playing.Speed = speed;
                _clips.Add(playing);
                Length = MathF.Max(Length, clip.Seconds);
            }
        }

        /// <summary>The duration of the longest clip, in seconds.</summary>
        public float Length { get; }

        /// <summary>The time since the state began or last repeated, in seconds.</summary>
        public double Time { get; set; }

        /// <summary>Called each time the longest clip ends.</summary>
        public Action? FinishCallback { get; }

        /// <summary>Whether the model was hidden since the state began. When the model appears again, the state starts anew.</summary>
        public bool IsInterrupted { get; set; }

        public void MoveTo(double time, bool paused)
        {
            foreach (var clip in _clips)
            {
                clip.Time = (float)time;
                clip.Paused = paused;
            }
        }

        public void SetWeight(float weight)
        {
            foreach (var clip in _clips)
                clip.Weight = weight;
        }

        public void Remove()
        {
            foreach (var clip in _clips)
                _player.Remove(clip);
        }
    }
}
