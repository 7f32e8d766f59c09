namespace Corvane.Gui;

// The states of the object. Each one shows some of the objects below it, such as the buttons for one activity on the main screen.
public partial class UIObject
{
    /// <summary>The key of the state that was entered last. During a transition, a later one may already be requested.</summary>
    string? _currentState;

    /// <summary>The state that was entered last, or null if its key isn't in <see cref="states"/>.</summary>
    UIObjectState? _currentStateData;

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
    } = new([], []);

    public UIObjectState[] states => visual.states;

    /// <summary>The key of the requested state. If several states are requested during a transition, only the last of them is entered afterwards.</summary>
    /// <remarks>A key that isn't in <see cref="states"/> is only a name, like those of the market's slots. Entering it shows and hides nothing.</remarks>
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

    /// <summary>The controller of the current state, or null if it has none.</summary>
    public ObjectStateController? stateController => _currentStateData?.stateController;

    /// <summary>Enters the requested state, and then the one that was requested last in the meantime.</summary>
    async Task PlayTransitions()
    {
        transitionInProgress = true;
        // A state counts as entered even if its transition fails, so the loop always ends.
        while (_currentState != state)
            await Guard.RunAsync(() => PlayTransition(state), this);
        transitionInProgress = false;
    }

    /// <summary>Shows the objects of a state, plays the animation of the transition, and then hides the objects of the previous state.</summary>
    async Task PlayTransition(string? toState)
    {
        var previous = _currentStateData;
        var transition = Array.Find(visual.transitions, entry => entry.from == _currentState && entry.to == toState);
        var next = Array.Find(states, entry => entry.key == toState);
        (_currentState, _currentStateData) = (toState, next);
        previous?.stateController?.Deactivate();
        next?.stateController?.Activate(this);

        SceneObject[] oldObjects = previous?.enableObjects ?? [], newObjects = next?.enableObjects ?? [];
        SetActive(newObjects, true);
        // Nothing waits for the new objects, because they fade in while the animation plays.
        foreach (var thing in newObjects.Except(oldObjects))
            _ = FadeItself(thing, fadeIn: true);
        if ((transition?.animation ?? next?.defaultAnimation) is { } animation)
            await Play(animation);
        // If the new key is only a name, the old objects stay visible, even in later states.
        if (next != null)
            await Hide([.. oldObjects.Except(newObjects)]);
    }

    async Task Play(UITransitionAnimation animation)
    {
        foreach (var effect in animation.instantinateFx)
            effect.targetParent.AddChild(effect.prefab());
        if (animation.animation is { } clip)
            await PlayAnimationAsync(clip);
    }

    static async Task Hide(SceneObject[] things)
    {
        float seconds = things.Select(thing => FadeItself(thing, fadeIn: false)).DefaultIfEmpty().Max();
        if (seconds > 0)
            await Wait.RealSeconds(seconds);
        SetActive(things, false);
    }

    /// <summary>Fades an object that has an <see cref="IAnimationProvider"/> itself. Ignores its descendants.</summary>
    /// <returns>How long the caller should wait for the animation, in seconds.</returns>
    static float FadeItself(SceneObject thing, bool fadeIn) => thing.Alive()?.Get<IAnimationProvider>()?.Fade(fadeIn, force: false) ?? 0;

    static void SetActive(SceneObject[] things, bool active)
    {
        foreach (var thing in things)
            thing.Alive()?.Active = active;
    }
}
