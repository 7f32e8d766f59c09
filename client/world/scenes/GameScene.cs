using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Story;

namespace Corvane.World;

/// <summary>A scene that the player can visit: the farm with the town, or an expedition. Holds the scene's components and decides what a press hits.</summary>
public abstract class GameScene : Component, IWorldTool
{
    /// <summary>The maximum number of objects under the pointer that are considered. The nearest ones are kept.</summary>
    const int MostHits = 10;

    readonly Hit[] _hits = new Hit[MostHits];
    readonly Dictionary<Type, WorldComponentT> _worldComponentsByType = [];

    /// <summary>The event that is dispatched when a scene has loaded with all its components.</summary>
    public readonly record struct WorldComponentsLoaded(GameScene scene) : EventManager.IEvent;

    /// <summary>The canvas for signs and other UI above entities.</summary>
    public Canvas UI { get; } = WorldUIHolder.CreateCanvas();

    /// <summary>The area in which the centre of the view must stay, in farm cells.</summary>
    public abstract RectF viewArea { get; }

    /// <summary>The area that the camera may show, in farm cells.</summary>
    public abstract RectF VisibleArea { get; }

    public abstract WorldCameraSettings cameraSettings { get; }

    /// <summary>The point of the ground that is in the centre of pictures of this scene.</summary>
    public virtual Vector3 PhotoPosition => WorldController.Instance!.CameraController.WorldFocus;

    /// <summary>The buttons that the HUD shows in this scene.</summary>
    public virtual MainScreen.StateType DefaultMainScreenState => MainScreen.StateType.Default;

    /// <summary>The tool that receives all presses on the world instead of the objects there, or null.</summary>
    public IWorldTool? WorldTool { get; private set; }

    public bool WorldToolActive => WorldTool != null;

    public async Task LoadScene(LoadingProgress? progress = null)
    {
        Object.Scene!.Add(UI);
        // The signs have their own canvas, which must also be hidden while a screen hides the world.
        if (Cameras.Instance is { } cameras)
            Own(cameras.VisibilityChanged.Follow(visible => UI.Alive()?.Enabled = visible));
        AddWorldComponents();
        IWorldComponent[] components = [.. WorldController.Instance!.GetGlobalComponents(), .. Register()];
        int loaded = 0;
        async Task Load(IWorldComponent component)
        {
            using (progress?.log.LogLabel(component.Type.Name))
                await component.LoadScene(this);
            progress?.SetProgress(++loaded / (float)components.Length);
        }
        await Task.WhenAll(components.Select(Load));
        foreach (var component in components)
            component.WorldLoaded();
        SetCameraStartPosition();
        OnLoadScene();
        EventManager.Instance.Dispatch(new WorldComponentsLoaded(this));
    }

    public T? WorldComponent<T>() where T : WorldComponentT => (T?)_worldComponentsByType.GetValueOrDefault(typeof(T));

    /// <summary>Returns the handler for a press on the world: that of the tool, if there is one, or of the object under the pointer.</summary>
    public IGestureControl? Tap(Vector2 point) => (WorldTool ?? this).Tap(point);

    IGestureControl? IWorldTool.Tap(Vector2 point) => RaycastTap(point) is { } handler ? new GameSceneTapHandler(handler) : CreateEmptyTapHandler(point);

    /// <summary>Starts a tool and stops the previous one. Null only stops the previous one.</summary>
    public void StartWorldTool(IWorldTool? tool)
    {
        var before = WorldTool;
        WorldTool = tool;
        WorldController.Instance?.StopCurrentGesture();
        before?.StopTool();
    }

    /// <summary>Stops the tool, if it is still the current one.</summary>
    public void StopWorldTool(IWorldTool tool)
    {
        if (WorldTool == tool)
            StartWorldTool(null);
    }

    /// <summary>Handles a click outside the <see cref="IWorldTool.Subject"/> of the current tool.</summary>
    /// <remarks>Taps the clicked object. If the ground was clicked, asks the tool to end instead.</remarks>
    /// <param name="other">The object under the pointer when the press began, since the view may move during the press. Null for the ground.</param>
    public void TapBesideSubject(IDefaultTapHandler? other)
    {
        if (other != null)
            other.Tap();
        else
            WorldTool?.TryEnd().Forget();
    }

    /// <summary>Returns the object that a tap at a point of the screen hits: the one with the highest <see cref="IDefaultTapHandler.tapPriority"/>.</summary>
    /// <remarks>Among objects of equal priority, those whose model is hit come before those of which only the surrounding box is hit.</remarks>
    public virtual IDefaultTapHandler? RaycastTap(Vector2 point)
    {
        IDefaultTapHandler? best = null, refused = null;
        (int Priority, bool IsSeen) bestRank = (IDefaultTapHandler.Untappable, true);
        var ray = WorldController.Instance!.ScreenToRay(point);
        foreach (var hit in Raycast(point))
        {
            if (hit.Object.GetAbove<IDefaultTapHandler>() is not { } found || found.tapPriority < bestRank.Priority)
                continue;
            var rank = (found.tapPriority, IsSeen: hit.Object.Get<EntityView>()?.IsHit(ray) != false);
            if (rank.CompareTo(bestRank) <= 0)
                continue;
            if (TutorialSystem.CheckWorldEvents(TutorialStep.Event.WorldObjectRaycast, found))
                (best, bestRank) = (found, rank);
            else
                refused = found;
        }
        if (best == null && refused != null)
            App.Pointers.Ignore((refused as Component)?.Object, "the tutorial doesn't allow it");
        return best;
    }

    /// <summary>Returns the nearest object at a screen point. Null if it isn't a <typeparamref name="T"/>, is locked, or is excluded by a tutorial.</summary>
    public T? Raycast<T>(Vector2 point) where T : class =>
        Raycast(point) is [var nearest, ..]
        && nearest.Object.GetAbove<T>() is { } found and not ILockable { Locked: true }
        && TutorialSystem.CheckWorldRaycast(found)
            ? found
            : null;

    /// <summary>Returns the nearest object at a point of the screen if it reacts when the pointing hand of a tutorial passes over it, otherwise null.</summary>
    public IHandTarget? RaycastHand(Vector2 point) => Raycast(point) is [var nearest, ..] ? nearest.Object.GetAbove<IHandTarget>() : null;

    /// <summary>Returns the objects under a point of the screen, nearest first, up to <see cref="MostHits"/>. Valid until the next call.</summary>
    public ReadOnlySpan<Hit> Raycast(Vector2 point) =>
        _hits.AsSpan(0, App.Picking.Raycast(WorldController.Instance!.ScreenToRay(point), _hits));

    /// <summary>Called before the scene is unloaded, so that it can save its state.</summary>
    protected internal virtual void OnUnloadScene() { }

    /// <summary>Called when the scene and all its components have loaded.</summary>
    protected virtual void OnLoadScene() => MainScreen.Instance?.SetDefaultState();

    protected virtual void SetCameraStartPosition() { }

    /// <summary>Returns the handler for a press that hit only the ground. Null lets the player move the camera.</summary>
    protected virtual IGestureControl? CreateEmptyTapHandler(Vector2 point) => null;

    /// <summary>Adds the scene's components as children of the scene.</summary>
    protected abstract void AddWorldComponents();

    List<WorldComponentT> Register()
    {
        _worldComponentsByType.Clear();
        var components = new List<WorldComponentT>();
        foreach (var component in Object.Scene!.All<WorldComponentT>())
        {
            components.Add(component);
            if (!_worldComponentsByType.TryAdd(component.Type, component))
                Log.Error($"Multiple world components of type {component.Type}: {_worldComponentsByType[component.Type].Object.Name}, {component.Object.Name}");
        }
        return components;
    }
}

/// <summary>Handles a press on an object: as a tap if it is released soon, as a long tap if it is held. A drag moves the camera instead.</summary>
sealed class GameSceneTapHandler(IDefaultTapHandler tapHandler) : IGestureControl
{
    /// <summary>The time after which a press becomes a long tap, in seconds.</summary>
    public const float LONG_TAP_DURATION = .6f;

    public void StartGestureControl(Vector2 point) => tapHandler.OnTapStarted();

    public bool UpdateGestureControl(Vector2 point, float seconds)
    {
        if (seconds < LONG_TAP_DURATION || !TutorialSystem.CheckWorldEvents(TutorialStep.Event.WorldObjectLongTap, tapHandler))
            return true;
        tapHandler.LongTap();
        return false;
    }

    public void StopGestureControl(Vector2 point, float seconds, bool touchUp)
    {
        if (touchUp && seconds < LONG_TAP_DURATION && TutorialSystem.CheckWorldEvents(TutorialStep.Event.WorldObjectTap, tapHandler))
            tapHandler.Tap();
    }
}
