namespace Corvane.Gui;

// The states of the object. Each one shows some of the objects below it, such as the buttons for one activity on the main screen.
// A state that isn't listed in the visual is only a name, like those of the market's slots. It shows nothing, and doesn't hide anything either.
public partial class UIObject
{
    /// <summary>The key of the state that was entered last. During a transition, a later one may already be requested.</summary>
    string? _currentState;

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
    public ObjectStateController? stateController => currentStateData?.stateController;

    UIObjectState? currentStateData => Find(_currentState);

    async Task PlayTransitions()
    {
        transitionInProgress = true;
        // A state counts as entered even if its transition fails, so the loop always ends.
        while (_currentState != state)
            await Guard.RunAsync(() => PlayTransition(state), this);
        transitionInProgress = false;
    }

    /// <summary>Enters a state: shows its objects, plays the animation of the transition, and then hides the objects of the previous state.</summary>
    async Task PlayTransition(string? toState)
    {
        var transition = Array.Find(visual.transitions, entry => entry.from == _currentState && entry.to == toState);
        UIObjectState? previous = currentStateData, next = Find(toState);
        _currentState = toState;
        previous?.stateController?.Deactivate();
        next?.stateController?.Activate(this);

        SceneObject[] oldObjects = previous?.enableObjects ?? [], newObjects = next?.enableObjects ?? [];
        SceneObject[] appearing = [.. newObjects.Except(oldObjects)], disappearing = [.. oldObjects.Except(newObjects)];
        SetActive(newObjects, true);
        // The objects fade in during the animation, so nothing waits for them.
        _ = FadeEach(appearing, fadeIn: true);
        if ((transition?.animation ?? next?.defaultAnimation) is { } animation)
            await Play(animation);
        // A state that isn't listed hides nothing.
        if (next != null)
            await Hide(disappearing);
    }

    UIObjectState? Find(string? key)
    {
        foreach (var entry in states)
            if (entry.key == key)
                return entry;
        return null;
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
        if (FadeEach(things, fadeIn: false) is > 0 and var seconds)
            await Wait.RealSeconds(seconds);
        SetActive(things, false);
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

    static void SetActive(SceneObject[] things, bool active)
    {
        foreach (var thing in things)
            thing.Alive()?.Active = active;
    }
}
