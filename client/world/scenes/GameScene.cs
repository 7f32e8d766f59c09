using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Story;

namespace Corvane.World;

/// <summary>One place that the player can visit: the farm with its town, or an expedition. It holds the components that are loaded with it, and knows who gets a tap.</summary>
public abstract class GameScene : Component, IWorldTool
{
    /// <summary>Objects under the pointer that count. The nearest are kept.</summary>
    const int MostHits = 10;

    readonly Hit[] _hits = new Hit[MostHits];
    readonly Dictionary<Type, WorldComponentT> _worldComponentsByType = [];

    /// <summary>A scene has loaded, with all of its components.</summary>
    public readonly record struct WorldComponentsLoaded(GameScene scene) : EventManager.IEvent;

    /// <summary>Holds what stands over entities.</summary>
    public Canvas UI { get; } = WorldUIHolder.CreateCanvas();

    /// <summary>The camera looks at no point outside, in cells.</summary>
    public abstract RectF viewArea { get; }

    /// <summary>The camera sees nothing outside, in cells.</summary>
    public abstract RectF Reach { get; }

    public abstract WorldCameraSettings cameraSettings { get; }

    /// <summary>What is worth a picture.</summary>
    public virtual Vector3 Sight => WorldController.Instance!.CameraController.WorldFocus;

    /// <summary>What the player needs here beside the counters.</summary>
    public virtual MainScreen.StateType DefaultMainScreenState => MainScreen.StateType.Default;

    /// <summary>What takes the presses on the world in place of what lies there.</summary>
    public IWorldTool? WorldTool { get; private set; }

    public bool WorldToolActive => WorldTool != null;

    /// <summary>Builds it with all of its components.</summary>
    public async Task LoadScene(LoadingProgress? progress = null)
    {
        Object.Scene!.Add(UI);
        // Signs of a world that isn't seen would float over what is.
        if (Cameras.Instance is { } cameras)
            Own(cameras.VisibilityChanged.Follow(visible => UI.Alive()?.Enabled = visible));
        AddWorldComponents();
        IWorldComponent[] components = [.. WorldController.Instance!.GetGlobalComponents(), .. Register()];
        int loaded = 0;
        async Task Load(IWorldComponent component)
        {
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

    /// <summary>Found by the type that it names itself by; null when the scene has none.</summary>
    public T? WorldComponent<T>() where T : WorldComponentT => (T?)_worldComponentsByType.GetValueOrDefault(typeof(T));

    /// <summary>Who owns a press on the world: the tool, if there is one, or else what lies under the pointer.</summary>
    public IGestureControl? Tap(Vector2 point) => (WorldTool ?? this).Tap(point);

    IGestureControl? IWorldTool.Tap(Vector2 point) => RaycastTap(point) is { } handler ? new GameSceneTapHandler(handler) : CreateEmptyTapHandler(point);

    void IWorldTool.StopTool() { }

    /// <summary>Installs a tool in place of the one before; null removes it.</summary>
    public void StartWorldTool(IWorldTool? tool)
    {
        var before = WorldTool;
        WorldTool = tool;
        WorldController.Instance?.StopCurrentGesture();
        before?.StopTool();
    }

    /// <summary>Removes the tool, unless another one has taken its place.</summary>
    public void StopWorldTool(IWorldTool tool)
    {
        if (WorldTool == tool)
            StartWorldTool(null);
    }

    /// <summary>For a tool with a <see cref="IWorldTool.Subject"/>: it ends, and something else is tapped.</summary>
    /// <param name="other">What lay under the pointer as it went down: the view may move. Null for the ground.</param>
    public void TapBeside(IDefaultTapHandler? other)
    {
        if (other != null)
            other.Tap();
        else
            WorldTool?.GiveWay().Forget();
    }

    /// <summary>What a tap at a point of the screen would reach. Of two that matter equally, it is rather the one whose model is seen there than a nearer one that stands beside.</summary>
    public virtual IDefaultTapHandler? RaycastTap(Vector2 point)
    {
        IDefaultTapHandler? best = null;
        (int Priority, bool IsSeen) bestRank = (IDefaultTapHandler.Untappable, true);
        var ray = WorldController.Instance!.ScreenToRay(point);
        foreach (var hit in Raycast(point))
        {
            if (hit.Object.GetAbove<IDefaultTapHandler>() is not { } found || found.tapPriority < bestRank.Priority)
                continue;
            var rank = (found.tapPriority, IsSeen: hit.Object.Get<EntityView>()?.IsHit(ray) != false);
            if (rank.CompareTo(bestRank) > 0 && TutorialSystem.CheckWorldEvents(TutorialStep.Event.WorldObjectRaycast, found))
                (best, bestRank) = (found, rank);
        }
        return best;
    }

    /// <summary>The nearest object at a point of the screen, if it is a T that isn't locked.</summary>
    public T? Raycast<T>(Vector2 point) where T : class =>
        Raycast(point) is [var nearest, ..] && nearest.Object.GetAbove<T>() is { } found and not ILockable { Locked: true } && TutorialSystem.CheckWorldRaycast(found) ? found : null;

    /// <summary>What the hand of a tutorial shows there, if the nearest object answers it.</summary>
    public IHandTarget? RaycastHand(Vector2 point) => Raycast(point) is [var nearest, ..] ? nearest.Object.GetAbove<IHandTarget>() : null;

    /// <summary>What lies under a point of the screen, nearest first. Valid until the next call.</summary>
    public ReadOnlySpan<Hit> Raycast(Vector2 point) =>
        _hits.AsSpan(0, App.Picking.Raycast(WorldController.Instance!.ScreenToRay(point), _hits));

    /// <summary>Before the scene goes: what it has to remember.</summary>
    protected internal virtual void OnUnloadScene() { }

    /// <summary>Everything has loaded.</summary>
    protected virtual void OnLoadScene() => MainScreen.Instance?.SetDefaultState();

    protected virtual void SetCameraStartPosition() { }

    /// <summary>Who owns a press that met nothing but the ground; null leaves it to the camera.</summary>
    protected virtual IGestureControl? CreateEmptyTapHandler(Vector2 point) => null;

    /// <summary>The components are put below the scene here.</summary>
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

/// <summary>A press on an object of the world: a tap if it ends soon, a long tap if it is held, and the camera's if it moves.</summary>
sealed class GameSceneTapHandler(IDefaultTapHandler tapHandler) : IGestureControl
{
    /// <summary>In seconds.</summary>
    public const float LONG_TAP_DURATION = .6f;

    public bool stopOnDrag => true;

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
