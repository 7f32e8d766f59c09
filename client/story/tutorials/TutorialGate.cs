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
    /// <summary>The filters for the objects that the player can use. Filters that stay for the whole tutorial come first.</summary>
    readonly List<GraphicsEventInterceptor> _filters = [];

    /// <summary>Whether any click ends the step, and <see cref="Choose"/> has just returned the world behind a panel or a sign.</summary>
    bool _hitsWorldBehindPanel;

    /// <summary>Whether the current step ends at the next click, wherever it is.</summary>
    public bool FinishesOnAnyTap { get; set; }

    /// <summary>Lets the player use an object, either until the end of the tutorial (pinned) or until the end of the current step.</summary>
    public GraphicsEventInterceptor Add(SceneObject target, bool pinned)
    {
        var filter = new GraphicsEventInterceptor(target, pinned);
        _filters.Insert(pinned ? 0 : _filters.Count, filter);
        return filter;
    }

    /// <summary>Returns the filter that was added for exactly this object, or null.</summary>
    public GraphicsEventInterceptor? Get(SceneObject target) => _filters.Find(filter => filter.uiTarget == target);

    /// <summary>Forgets what the current step allowed.</summary>
    /// <param name="keepsPinned">Whether the tutorial continues, so that pinned filters stay.</param>
    public void Clear(bool keepsPinned)
    {
        FinishesOnAnyTap = false;
        _filters.RemoveAll(filter => !filter.IsPinned || !keepsPinned);
    }

    public SceneObject? Choose(List<SceneObject> under)
    {
        _hitsWorldBehindPanel = false;
        // Everything in front of the tutorial can always be used: message boxes, arrows, the loading screen.
        if (under[0] != locker)
            return under[0];
        return FinishesOnAnyTap ? ChooseForAnyTap(under) : ChooseUsable(under);
    }

    /// <summary>Returns the first object that the player can use. Returns null if there is none, or if it is the world behind a panel.</summary>
    SceneObject? ChooseUsable(List<SceneObject> under)
    {
        bool isBehindPanel = false;
        foreach (var thing in under)
        {
            if (IsUsable(thing))
                return isBehindPanel && IsWorld(thing) ? null : thing;
            // Parts of the main screen block the world behind them, even if the world can be used.
            if (thing.GetAbove<MainScreen>() != null)
                return null;
            isBehindPanel |= thing.GetAbove<Gui.UIScreen>() != null;
        }
        return null;
    }

    /// <summary>Returns the first object that reacts to a click, which then ends the step. Skips panels without a reaction.</summary>
    SceneObject? ChooseForAnyTap(List<SceneObject> under)
    {
        bool isBehindPanel = false;
        foreach (var thing in under)
        {
            if (IsUsable(thing) && Reacts(thing))
            {
                _hitsWorldBehindPanel = isBehindPanel && IsWorld(thing);
                return thing;
            }
            isBehindPanel |= thing.GetAbove<Gui.UIScreen>() != null || thing.GetAbove<WorldUIAnchor>() != null;
        }
        return null;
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
        if (kind is PointerKind.DragBegin or PointerKind.Drag && IsLockedList(taker) && !filter.Contains(taker))
            return false;
        // The mouse wheel works only if the player can also move the camera by dragging.
        if (kind == PointerKind.Scroll)
            return TutorialSystem.currentStep is { dragLocked: false };
        // A press on the world behind a panel can end the step, but must not reach the world.
        bool isAllowed = filter.TellStep(kind, e, taker) && !(kind == PointerKind.Down && _hitsWorldBehindPanel);
        Report(kind, taker, isAllowed);
        return isAllowed || endsPress;
    }

    /// <summary>Reports a press that the current step allows, and logs clicks that it ignores.</summary>
    void Report(PointerKind kind, SceneObject taker, bool isAllowed)
    {
        if (isAllowed && kind is PointerKind.Down or PointerKind.DragBegin)
            pressed();
        // A step that ends at any click logs ignored clicks itself.
        if (!isAllowed && !FinishesOnAnyTap && kind is PointerKind.Down or PointerKind.Click)
            App.Pointers.Ignore(taker, "the tutorial doesn't allow it");
    }

    static bool IsWorld(SceneObject thing) => thing == WorldController.Instance?.Object;

    /// <summary>Returns whether an object or one of its ancestors handles clicks or drags.</summary>
    static bool Reacts(SceneObject thing) =>
        thing.GetAbove<IPointerClick>() != null || thing.GetAbove<IPointerDown>() != null || thing.GetAbove<IPointerDrag>() != null;

    /// <summary>Returns whether the object is a list that the step locks. False for <see cref="HorizontalScrollRectEx"/>, which checks this itself.</summary>
    static bool IsLockedList(SceneObject taker) => TutorialSystem.currentStep is { listScrollLocked: true }
        && (taker.Get<ScrollView>() is { } and not HorizontalScrollRectEx || taker.Get<CustomList>() != null);

    /// <summary>Returns the filter that applies to an object, or null. This can be the filter of a part of the object, such as an item in a list.</summary>
    GraphicsEventInterceptor? Find(SceneObject taker) =>
        _filters.Find(filter => filter.Contains(taker)) ?? _filters.Find(filter => filter.uiTarget.Alive()?.IsBelow(taker) == true);

    bool IsUsable(SceneObject thing) => _filters.Exists(filter => filter.Contains(thing));
}
