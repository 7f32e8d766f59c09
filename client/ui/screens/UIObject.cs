namespace Corvane.Gui;

/// <summary>A part of the UI that can be locked and can have several states. All screens derive from this class.</summary>
public class UIObject : UIAnimationPlayer, ILockable
{
    readonly NestedLock _lock;
    CanvasGroup? _group;

    /// <summary>The key of the state that was entered last. During a transition, <see cref="state"/> can already contain the next one.</summary>
    /// <remarks>Also needed for states without a record, because transitions can begin there.</remarks>
    string? _currentState;

    /// <summary>The record with this key, or null if there is none.</summary>
    UIObjectState? _currentStateData;

    public UIObject() => _lock = new(SetLocked);

    /// <summary>The states and the transitions between them. Objects that belong to a state are hidden until it is entered.</summary>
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

    /// <summary>The key of the requested state. If several states are requested during a transition, only the last of them is entered afterwards.</summary>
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

    /// <summary>Fades in or out all parts of an object that have an <see cref="IAnimationProvider"/>.</summary>
    /// <param name="fadeIn">True fades the parts in, false fades them out.</param>
    /// <param name="force">Whether the animation starts completely hidden or visible, regardless of the current opacity.</param>
    /// <returns>How long the caller should wait for the animations, in seconds.</returns>
    public static float Fade(SceneObject target, bool fadeIn, bool force)
    {
        float longest = 0;
        foreach (var part in target.AllBelow<IAnimationProvider>())
            longest = MathF.Max(longest, part.Fade(fadeIn, force));
        return longest;
    }

    /// <summary>Makes the object and everything in it ignore the pointer until all locks are released.</summary>
    public LockInstance Lock() => _lock.Lock();

    public void Unlock(LockInstance token) => _lock.Unlock(token);

    protected virtual void LockInternal() { }

    protected virtual void UnlockInternal() { }

    void SetLocked(bool locked)
    {
        // The lock may be released after the object was destroyed.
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
                // Only log the failure, because another state may have been requested in the meantime.
                Log.Exception(failure, this);
            }
        }
        while (state != toState);
        transitionInProgress = false;
    }

    /// <summary>Enters a state: shows its objects, plays the animation of the transition, and then hides the objects of the previous state.</summary>
    async Task PlayTransition(string? toState)
    {
        string? fromState = _currentState;
        var previous = _currentStateData;
        _currentState = toState;
        _currentStateData = Array.Find(states, entry => entry.key == toState);
        previous?.stateController?.Deactivate();
        if (_currentStateData is { } current)
        {
            current.stateController?.Activate(this);
            SetActive(current.enableObjects, true);
            // The objects fade in during the animation, so nothing waits for them.
            _ = FadeEach(current.enableObjects.Except(previous?.enableObjects ?? []), fadeIn: true);
        }
        var transition = Array.Find(visual.transitions ?? [], entry => entry.from == fromState && entry.to == toState);
        if ((transition?.animation ?? _currentStateData?.defaultAnimation) is { } animation)
            await Play(animation);
        // In a state without a record, the objects of the previous state stay visible. Later states don't hide them either.
        if (previous == null || _currentStateData == null)
            return;
        // Hide the objects of the previous state only now, so that they stay visible during the animation.
        SceneObject[] leaving = [.. previous.enableObjects.Except(_currentStateData.enableObjects)];
        if (FadeEach(leaving, fadeIn: false) is > 0 and var seconds)
            await Wait.RealSeconds(seconds);
        SetActive(leaving, false);
    }

    /// <summary>Fades in or out those objects that have an <see cref="IAnimationProvider"/> themselves. Ignores their descendants.</summary>
    /// <returns>How long the caller should wait for the animations, in seconds.</returns>
    static float FadeEach(IEnumerable<SceneObject> things, bool fadeIn)
    {
        float longest = 0;
        foreach (var thing in things)
            longest = MathF.Max(longest, thing.Alive()?.Get<IAnimationProvider>()?.Fade(fadeIn, force: false) ?? 0);
        return longest;
    }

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
