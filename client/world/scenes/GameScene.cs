using Corvane.Gui;
using Corvane.Gui.Shell;

namespace Corvane.World;

/// <summary>A scene that the player can visit: the farm with the town, or an expedition. Holds its components and its tool, and is the default tool.</summary>
public abstract partial class GameScene : Component, IWorldTool
{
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
        await Task.WhenAll(components.Select(Load));
        foreach (var component in components)
            component.WorldLoaded();
        SetCameraStartPosition();
        OnLoadScene();
        EventManager.Instance.Dispatch(new WorldComponentsLoaded(this));

        async Task Load(IWorldComponent component)
        {
            using (progress?.log.LogLabel(component.Type.Name))
                await component.LoadScene(this);
            progress?.SetProgress(++loaded / (float)components.Length);
        }
    }

    public T? WorldComponent<T>() where T : WorldComponentT => (T?)_worldComponentsByType.GetValueOrDefault(typeof(T));

    /// <summary>Starts a tool and stops the previous one. Null only stops the previous one.</summary>
    public void StartWorldTool(IWorldTool? tool)
    {
        var before = WorldTool;
        // Set first, because the previous tool can call StopWorldTool while it stops. Otherwise, this call would stop it a second time.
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

    /// <summary>Called before the scene is unloaded, so that it can save its state.</summary>
    protected internal virtual void OnUnloadScene() { }

    /// <summary>Called when the scene and all its components have loaded.</summary>
    protected virtual void OnLoadScene() => MainScreen.Instance?.SetDefaultState();

    protected virtual void SetCameraStartPosition() { }

    /// <summary>Adds the scene's components as children of the scene.</summary>
    protected abstract void AddWorldComponents();

    /// <summary>Returns the scene's components, and registers them by their type. If several have the same type, only the first is registered.</summary>
    WorldComponentT[] Register()
    {
        var components = Object.Scene!.All<WorldComponentT>().ToArray();
        foreach (var component in components)
            if (!_worldComponentsByType.TryAdd(component.Type, component))
                Log.Error($"Multiple world components of type {component.Type}: {_worldComponentsByType[component.Type].Object.Name}, {component.Object.Name}");
        return components;
    }
}
