using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Blocks all clicks and drags during a tutorial, except on objects that have a filter, and on everything in front of the tutorial.</summary>
/// <remarks>The engine first calls <see cref="Choose"/> to find the object under the pointer, then <see cref="Allows"/> for each of its events.</remarks>
/// <param name="locker">The invisible area that covers all screens during the tutorial.</param>
/// <param name="filters">The objects that the player can use, with their filters.</param>
/// <param name="pressed">Called when the player presses something that the current step allows.</param>
sealed class TutorialGate(SceneObject locker, TutorialFilters filters, Action pressed) : IPointerGate
{
    // Stored, because Choose can run in each frame and must not allocate new delegates.
    readonly Predicate<SceneObject> _isUsable = filters.Contains;
    readonly Predicate<SceneObject> _isUsableAndReacts = thing => filters.Contains(thing) && Reacts(thing);

    /// <summary>Whether any click ends the step, and the pointer hits the world behind a panel or a sign. A press there must not reach the world.</summary>
    bool _hitsCoveredWorld;

    public bool FinishesOnAnyTap { get; set; }

    public SceneObject? Choose(List<SceneObject> under)
    {
        _hitsCoveredWorld = false;
        // Everything in front of the tutorial can always be used: the message boxes of MobileNative, arrows, the loading screen.
        if (under[0] != locker)
            return under[0];
        return FinishesOnAnyTap ? ChooseForAnyTap(under) : ChooseUsable(under);
    }

    /// <summary>Returns the front object that the player can use, or null if there is none or if something covers it.</summary>
    SceneObject? ChooseUsable(List<SceneObject> under)
    {
        int index = under.FindIndex(_isUsable);
        if (index < 0)
            return null;
        // Parts of the main screen cover everything behind them. Those of other screens cover only the world.
        Predicate<SceneObject> covers = IsWorld(under[index]) ? IsOnScreen : IsOnMainScreen;
        return IsCovered(under, index, covers) ? null : under[index];
    }

    /// <summary>Returns the first usable object that handles clicks, presses or drags, even behind other objects. Null if there is none.</summary>
    SceneObject? ChooseForAnyTap(List<SceneObject> under)
    {
        int index = under.FindIndex(_isUsableAndReacts);
        if (index < 0)
            return null;
        _hitsCoveredWorld = IsWorld(under[index]) && IsCovered(under, index, thing => IsOnScreen(thing) || thing.GetAbove<WorldUIAnchor>() != null);
        return under[index];
    }

    public bool Allows(PointerKind kind, PointerEvent e, SceneObject receiver)
    {
        // Objects without a filter are in front of the tutorial. Choose leaves out all others.
        if (filters.FindFor(receiver) is not { } filter)
            return true;
        // Without these two events, the object would stay pressed or highlighted. So they always reach it.
        bool endsPress = kind is PointerKind.Up or PointerKind.Exit;
        // Other mouse buttons never click, so they must not end a step.
        if (e.Button != MouseButton.Left)
            return endsPress;
        return kind switch
        {
            // The mouse wheel works only if the player can also move the camera by dragging.
            PointerKind.Scroll => TutorialSystem.currentStep is { dragLocked: false },
            // Dragging a list could move the highlighted item out of view.
            PointerKind.DragBegin or PointerKind.Drag when IsLockedList(receiver) && !filter.Contains(receiver) => false,
            _ => AskStep(filter, kind, e, receiver) || endsPress,
        };
    }

    /// <summary>Lets the step decide about an event, which can end the step, and reports the result.</summary>
    bool AskStep(GraphicsEventInterceptor filter, PointerKind kind, PointerEvent e, SceneObject receiver)
    {
        bool isAllowed = filter.TellStep(kind, e, receiver) && !(kind == PointerKind.Down && _hitsCoveredWorld);
        if (isAllowed && kind is PointerKind.Down or PointerKind.DragBegin)
            pressed();
        // A step that ends at any click logs ignored clicks itself.
        if (!isAllowed && !FinishesOnAnyTap && kind is PointerKind.Down or PointerKind.Click)
            App.Pointers.Ignore(receiver, "the tutorial doesn't allow it");
        return isAllowed;
    }

    /// <summary>Returns whether one of the objects in front of the one at this index covers it.</summary>
    static bool IsCovered(List<SceneObject> under, int index, Predicate<SceneObject> covers) => under.FindIndex(0, index, covers) >= 0;

    static bool IsWorld(SceneObject thing) => thing == WorldController.Instance?.Object;

    static bool IsOnScreen(SceneObject thing) => thing.GetAbove<UIScreen>() != null;
    static bool IsOnMainScreen(SceneObject thing) => thing.GetAbove<MainScreen>() != null;

    /// <summary>Returns whether an object or one of its ancestors handles clicks or drags.</summary>
    static bool Reacts(SceneObject thing) =>
        thing.GetAbove<IPointerClick>() != null || thing.GetAbove<IPointerDown>() != null || thing.GetAbove<IPointerDrag>() != null;

    /// <summary>Returns whether the object is a list that the step locks. False for <see cref="HorizontalScrollRectEx"/>, which checks this itself.</summary>
    static bool IsLockedList(SceneObject receiver) => TutorialSystem.currentStep is { listScrollLocked: true }
        && (receiver.Get<ScrollView>() is { } and not HorizontalScrollRectEx || receiver.Get<CustomList>() != null);
}
