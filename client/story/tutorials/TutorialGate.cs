using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Decides during a tutorial which objects receive clicks and drags: only those with a filter.</summary>
/// <remarks>The engine first calls <see cref="Choose"/> to find the object under the pointer, then <see cref="Allows"/> for each of its events.</remarks>
/// <param name="locker">The invisible area that covers all screens during the tutorial.</param>
/// <param name="pressed">Called when the player presses something that the current step allows.</param>
sealed class TutorialGate(SceneObject locker, Action pressed) : IPointerGate
{
    /// <summary>How far the pointer may move between press and release for a click in the world, in pixels.</summary>
    const float ClickReach = 12;

    /// <summary>The filters for the objects that the player can use. Filters that stay for the whole tutorial come first.</summary>
    readonly List<GraphicsEventInterceptor> _filters = [];

    /// <summary>Whether a part of a screen is between the pointer and the land, which must then ignore presses. Set by <see cref="Choose"/>.</summary>
    bool _isLandCovered;

    public bool FinishesOnAnyTap { get; set; }

    /// <summary>Lets the player use an object, either until the end of the tutorial (pinned) or until the end of the current step.</summary>
    public GraphicsEventInterceptor Add(SceneObject target, bool pinned)
    {
        var filter = new GraphicsEventInterceptor(target, pinned);
        _filters.Insert(pinned ? 0 : _filters.Count, filter);
        return filter;
    }

    public GraphicsEventInterceptor? Get(SceneObject target) => _filters.Find(filter => filter.uiTarget == target);

    /// <param name="keepsPinned">Whether the tutorial continues, so that pinned filters stay.</param>
    public void Clear(bool keepsPinned)
    {
        FinishesOnAnyTap = false;
        _filters.RemoveAll(filter => !filter.IsPinned || !keepsPinned);
    }

    public SceneObject? Choose(List<SceneObject> under)
    {
        // Everything in front of the tutorial can always be used: message boxes, arrows, the loading screen.
        if (under[0] != locker)
            return under[0];
        return FinishesOnAnyTap ? ChooseForAnyTap(under) : ChooseUsable(under);
    }

    public bool Allows(PointerKind kind, PointerEvent e, SceneObject taker)
    {
        // Objects without a filter are in front of the tutorial. Choose leaves out all others.
        if (Find(taker) is not { } filter)
            return true;
        // These two events always reach the object: otherwise it would stay pressed or highlighted.
        bool endsPress = kind is PointerKind.Up or PointerKind.Exit;
        // Only the left mouse button clicks. Other buttons must not end a step.
        if (e.Button != MouseButton.Left)
            return endsPress;
        // Dragging a list could move the highlighted item out of view.
        if (kind is PointerKind.DragBegin or PointerKind.Drag && IsLockedList(taker) && !filter.Covers(taker))
            return false;
        // The mouse wheel works only if the player can also move the camera by dragging.
        if (kind == PointerKind.Scroll)
            return TutorialSystem.currentStep is { dragLocked: false };
        return AskStep(filter, kind, e, taker) || endsPress;
    }

    /// <summary>Returns whether the current step lets an object receive an event. The event can also end the step.</summary>
    bool AskStep(GraphicsEventInterceptor filter, PointerKind kind, PointerEvent e, SceneObject taker)
    {
        // Apart from the mouse wheel, which doesn't get here, both enums have the same values for the same events.
        bool isAllowed = filter.predicate?.Invoke((TutorialStep.Event)kind, e) != false;
        // The step must hear of each press, even if a part of a screen keeps it from the land.
        isAllowed &= !(kind == PointerKind.Down && _isLandCovered && IsLand(taker));
        if (kind == PointerKind.Up)
            RecognizeWorldClick(filter, e, taker);
        if (isAllowed && kind is PointerKind.Down or PointerKind.DragBegin)
            pressed();
        // Log ignored clicks. A step that ends at any click logs them itself.
        if (!isAllowed && !FinishesOnAnyTap && kind is PointerKind.Down or PointerKind.Click)
            App.Pointers.Ignore(taker, "the tutorial doesn't allow it");
        return isAllowed;
    }

    /// <summary>Tells the step about a click in the world, which handles presses itself and never receives a click event.</summary>
    static void RecognizeWorldClick(GraphicsEventInterceptor filter, PointerEvent e, SceneObject taker)
    {
        if (taker.Get<IPointerClick>() == null && Vector2.Distance(e.Position, e.PressPosition) < ClickReach)
            filter.predicate?.Invoke(TutorialStep.Event.UIPointerClick, e);
    }

    /// <summary>Returns the first object that the player can use, or null if something else covers it.</summary>
    SceneObject? ChooseUsable(List<SceneObject> under)
    {
        bool isCovered = false;
        foreach (var thing in under)
        {
            if (FindCovering(thing) != null)
            {
                _isLandCovered = isCovered && IsLand(thing);
                return _isLandCovered ? null : thing;
            }
            // Parts of the main screen block the land behind them, even if the land can be used.
            if (thing.GetAbove<MainScreen>() != null)
                return null;
            isCovered |= thing.GetAbove<Gui.UIScreen>() != null;
        }
        return null;
    }

    /// <summary>Returns the first object that reacts to a click, which then ends the step. Panels without a reaction are skipped.</summary>
    SceneObject? ChooseForAnyTap(List<SceneObject> under)
    {
        bool isCovered = false;
        foreach (var thing in under)
        {
            if (FindCovering(thing) != null && Reacts(thing))
            {
                // The click ends the step even if it hits the land behind a panel or a building's sign. AskStep then keeps it from the land.
                _isLandCovered = isCovered && IsLand(thing);
                return thing;
            }
            isCovered |= thing.GetAbove<Gui.UIScreen>() != null || thing.GetAbove<WorldUIAnchor>() != null;
        }
        return null;
    }

    static bool IsLand(SceneObject thing) => thing == WorldController.Instance?.Object;

    /// <summary>Returns whether an object or one of its ancestors handles clicks or drags.</summary>
    static bool Reacts(SceneObject thing) =>
        thing.GetAbove<IPointerClick>() != null || thing.GetAbove<IPointerDown>() != null || thing.GetAbove<IPointerDrag>() != null;

    /// <summary>Returns whether the object is a list that the step locks. False for <see cref="HorizontalScrollRectEx"/>, which checks this itself.</summary>
    static bool IsLockedList(SceneObject taker) => TutorialSystem.currentStep is { listScrollLocked: true }
        && (taker.Get<ScrollView>() is { } and not HorizontalScrollRectEx || taker.Get<CustomList>() != null);

    /// <summary>Returns the filter that applies to an object, or null. This can be the filter of a part of the object, such as an item in a list.</summary>
    GraphicsEventInterceptor? Find(SceneObject taker) =>
        FindCovering(taker) ?? _filters.Find(filter => filter.uiTarget.Alive()?.IsBelow(taker) == true);

    GraphicsEventInterceptor? FindCovering(SceneObject thing)
    {
        foreach (var filter in _filters)
            if (filter.Covers(thing))
                return filter;
        return null;
    }
}
