namespace Corvane.Gui;

/// <summary>A piece of the UI that can be locked, and that can look different from state to state. Base of all screens.</summary>
public class UIObject : UIAnimationPlayer, ILockable
{
    CanvasGroup? _group;
    UIObjectState? _currentStateData;
    string? _currentState;
    readonly NestedLock _lock;

    public UIObject() => _lock = new(SetLocked);

    /// <summary>What the states show is hidden until one of them is entered.</summary>
    public UIObjectVisual visual
    {
        get;
        init
        {
            field = value;
            foreach (var state in states)
                SetActive(state.enableObjects, false);
        }
    }

    public UIObjectState[] states => visual.states ?? [];

    /// <summary>The state that was last asked for. While one plays its transition, only the last new one is kept and follows it.</summary>
    public string? state
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (!transitionInProgress)
                PlayTransitions().Forget();
        }
    }

    public bool transitionInProgress { get; private set; }

    public ObjectStateController? stateController => _currentStateData?.stateController;

    public bool Locked => _lock.Locked;

    CanvasGroup Group => _group.Alive() ?? (_group = Object.GetOrAdd<CanvasGroup>());

    /// <summary>Lets everything below an object that can do so come or go.</summary>
    /// <param name="target">The object.</param>
    /// <param name="fadeIn">Whether it comes.</param>
    /// <param name="force">Starts from the opposite end, wherever it is.</param>
    /// <returns>Seconds that the slowest takes.</returns>
    public static float Fade(SceneObject target, bool fadeIn, bool force)
    {
        float longest = 0;
        foreach (var part in target.AllBelow<IAnimationProvider>())
            longest = MathF.Max(longest, part.Fade(fadeIn, force));
        return longest;
    }

    /// <summary>Nothing in it takes the pointer until all locks are released.</summary>
    public LockInstance Lock() => _lock.Lock();

    public void Unlock(LockInstance token) => _lock.Unlock(token);

    /// <summary>The first lock was taken.</summary>
    protected virtual void LockInternal() { }

    /// <summary>The last lock was released.</summary>
    protected virtual void UnlockInternal() { }

    void SetLocked(bool locked)
    {
        // The object may have been destroyed while it was locked.
        if (locked || _group.Alive() != null)
            Group.TakesPointers = !locked;
        if (locked)
            LockInternal();
        else
            UnlockInternal();
    }

    async Task PlayTransitions()
    {
        transitionInProgress = true;
        string? toState;
        do
        {
            toState = state;
            try
            {
                await PlayTransition(toState);
            }
            catch (Exception failure)
            {
                // What was asked for meanwhile must come all the same.
                Log.Exception(failure, this);
            }
        }
        while (state != toState);
        transitionInProgress = false;
    }

    async Task PlayTransition(string? toState)
    {
        var previous = _currentStateData;
        _currentStateData = Array.Find(states, entry => entry.key == toState);
        var animation = Array.Find(visual.transitions ?? [], way => way.from == _currentState && way.to == toState)?.animation ?? _currentStateData?.defaultAnimation;
        previous?.stateController?.Deactivate();
        _currentState = toState;
        if (_currentStateData is { } current)
        {
            current.stateController?.Activate(this);
            SetActive(current.enableObjects, true);
            _ = FadeEach(current.enableObjects.Except(previous?.enableObjects ?? []), fadeIn: true);
        }
        if (animation != null)
            await Play(animation);
        // Last, so that what both states show never disappears.
        if (previous == null || _currentStateData == null)
            return;
        SceneObject[] leaving = [.. previous.enableObjects.Except(_currentStateData.enableObjects)];
        if (FadeEach(leaving, fadeIn: false) is > 0 and var seconds)
            await Wait.RealSeconds(seconds);
        SetActive(leaving, false);
    }

    /// <summary>Those that can do so come and go softly.</summary>
    /// <returns>Seconds that the slowest takes.</returns>
    static float FadeEach(IEnumerable<SceneObject> things, bool fadeIn) =>
        things.Max(thing => thing.Alive()?.Get<IAnimationProvider>()?.Fade(fadeIn, force: false)) ?? 0;

    async Task Play(UITransitionAnimation animation)
    {
        foreach (var effect in animation.instantinateFx)
            effect.targetParent.AddChild(effect.prefab());
        if (animation.animation is { } clip)
            await PlayAnimationAsync(clip);
    }

    static void SetActive(IEnumerable<SceneObject> things, bool active)
    {
        foreach (var thing in things)
            if (thing.Alive() is { } alive)
                alive.Active = active;
    }
}
