namespace Corvane;

/// <summary>Plays the animation states of a model, one at a time. Looping clips repeat until another state is played.</summary>
/// <remarks>Most callers only need <see cref="Play"/>. Hiding the model interrupts its state. When the model appears again, the state starts anew.</remarks>
public sealed class FBXAnimationController(params FBXState[] states) : Component, IAnimation, IUpdate
{
    /// <summary>The duration of the transition between two states, in seconds.</summary>
    const float BlendTime = .2f;

    readonly StateObject _stateObject = new();

    /// <summary>The index of the current state. If no state has this index, for example -1, nothing plays.</summary>
    int _currentState = -1;

    /// <summary>The current state's playback, or null if it has no clips. It stays while the model is hidden, so that the model keeps its pose.</summary>
    StatePlayback? _playback;

    /// <summary>The maximum random start time in seconds. It prevents models of the same kind from moving in step.</summary>
    public float animationOffset { get; init; }

    /// <summary>The index of the first state to play, or -1 for none.</summary>
    public int state { get; init; } = -1;

    public IEnumerable<string> StateNames => states.Select(entry => entry.name);
    public string? StateName => states.ElementAtOrDefault(_currentState)?.name;

    /// <summary>The current point in the state, in seconds, or 0 if nothing is playing. The speed of the clips doesn't affect it.</summary>
    public double PlayerTime => Playing?.Time ?? 0;

    /// <summary>The current state's playback, or null if nothing is playing because the model was hidden or the state has no clips.</summary>
    StatePlayback? Playing => _playback is { IsInterrupted: false } ? _playback : null;

    /// <summary>Adds a controller to a model built from the assets, or returns the existing one. Returns null if the model has no animations.</summary>
    public static FBXAnimationController? AddTo(SceneObject model)
    {
        var parts = model.GetBelow<ModelParts>(inactive: true);
        if (parts is not { Model: { Clips.Count: > 0 } source })
            return null;
        return parts.Object.Get<FBXAnimationController>()
            ?? parts.Object.Add(new FBXAnimationController(ModelStates.Of(source)) { state = 0, animationOffset = 10 });
    }

    public FBXState? FindState(string name) => Array.Find(states, entry => entry.name == name);

    /// <summary>Plays a state. Does nothing if it is already playing. A name that no state has stops the model in its current pose.</summary>
    public void Play(string name, float time = 0, Action? done = null, float speed = 1)
    {
        int index = IndexOf(name);
        if (Playing == null || index != _currentState)
            Setup(index, time, done, speed);
    }

    /// <summary>Plays a state like <see cref="Play"/>, but starts it again if it is already playing.</summary>
    public void PlayForce(string name, float time = 0, Action? done = null, float speed = 1) => Setup(IndexOf(name), time, done, speed);

    /// <summary>Stops the model in its pose at this time, in seconds. Only the clips pause: the state still ends, and calls back, at its normal time.</summary>
    public void PauseAt(double time) => _playback?.MoveTo(time, paused: true);

    /// <summary>Continues the clips of the current state at this time, in seconds.</summary>
    public void PlayAt(double time) => _playback?.MoveTo(time, paused: false);

    public IAwaitable WaitForEnd() => IsRunning && Playing is { } playing ? playing.WaitForEnd() : AlwaysAwaitable.Instance;

    /// <summary>Starts a state by its index, even if it is already playing.</summary>
    /// <param name="stateIndex">The index of the state. -1 stops the model in its current pose, and so does an index that is too high (an error).</param>
    /// <param name="startTime">The point in the animation at which the state starts, in seconds.</param>
    /// <param name="done">Called each time the state ends, until another one is played or the model is hidden. Never called if the state has no clips.</param>
    /// <param name="speed">The speed of the clips. It doesn't change the duration of the state.</param>
    public void Setup(int stateIndex, float startTime, Action? done, float speed)
    {
        if (stateIndex >= states.Length)
            Log.Error($"Can't play state {stateIndex} of {Object.Name} with {states.Length} states", this);
        _currentState = stateIndex;
        var previous = Utils.Take(ref _playback);
        var waiting = previous?.TakeEnd();
        if (states.ElementAtOrDefault(stateIndex) is { } next)
            Begin(next, previous, startTime, done, speed);
        else
            previous?.Remove();
        // Code that waits for the end of the previous state continues last, because it may immediately play another one.
        waiting?.Callback();
    }

    void IUpdate.Update() => Playing?.Advance(App.Clock.Delta);

    protected override void OnCreate() => StartUnlessPlaying(state);
    protected override void OnEnable() => StartUnlessPlaying(_currentState);
    protected override void OnDisable() => _playback?.Interrupt();
    protected override void OnDestroy() => Reset();

    void Reset() => Utils.Take(ref _playback)?.Remove();

    void StartUnlessPlaying(int stateIndex)
    {
        if (Playing == null)
            Setup(stateIndex, MathUtils.Random(animationOffset), done: null, speed: 1);
    }

    int IndexOf(string name) => Array.FindIndex(states, entry => entry.name == name);

    /// <summary>Starts a state in place of the previous one, whose clips are removed now or after a transition.</summary>
    void Begin(FBXState next, StatePlayback? previous, float startTime, Action? done, float speed)
    {
        // Only movements of the model itself can blend. An object that belongs to a state appears immediately.
        bool blends = IsRunning && next is { root: null, original: null };
        if (!blends)
            previous?.Remove();
        _stateObject.ChangeRoot(next, Object);
        if (next.totalClips > 0)
            _playback = new(GetAnimator(next), next, startTime, speed) { FinishCallback = done };
        if (blends && previous != null)
            Blend(previous, _playback);
    }

    /// <summary>Fades from the clips of the previous state to those of the current one, and then removes the previous ones.</summary>
    /// <remarks>If another state follows during the transition, both transitions set the weight of this one. The later one runs last, so it decides.</remarks>
    void Blend(StatePlayback previous, StatePlayback? current) =>
        this.Animate(0, 1, BlendTime, share =>
        {
            previous.SetWeight(1 - share);
            current?.SetWeight(share);
        }, Ease.InOutSine).OnEnd(_ => previous.Remove());

    /// <summary>Returns the clip player of the model that a state animates, and creates it if necessary.</summary>
    ClipPlayer GetAnimator(FBXState next)
    {
        var model = next.root?.GetBelow<ModelParts>() ?? Object.GetBelow<ModelParts>();
        return (model?.Object ?? Object).GetOrAdd<ClipPlayer>();
    }
}
