namespace Corvane.World;

/// <summary>Manages the world behind the screens. It exists while the player is logged in.</summary>
/// <remarks>The other parts load scenes, move the camera for screens and tutorials, and turn the player's presses into gestures.</remarks>
public sealed partial class WorldController : UIComponent, ILateUpdate
{
    /// <summary>The plane of the ground, at height 0.</summary>
    public static readonly Plane worldPlane = new(Vector3.UnitY, 0);

    readonly Cameras _cameras = new();
    readonly NestedLock _lock = new();

    /// <summary>The components that all scenes share, by their class.</summary>
    readonly Dictionary<Type, WorldGlobalComponent> _globalComponents = [];

    public WorldController()
    {
        CameraController = new(_cameras.TerrainCamera);
        Rect.Anchor = Anchor.Fill;
        // Behind all other UI, so that this component receives only events that no screen handles.
        With = [new Canvas { Space = CanvasSpace.Screen, SortingOrder = CanvasOrder.World }, new TouchArea()];
    }

    public static WorldController? Instance { get => field.Alive(); private set; }

    public WorldCameraController CameraController { get; }

    /// <summary>Whether presses on the world are ignored, because a caller has locked it.</summary>
    public bool Locked => _lock.Locked;

    /// <summary>Locks the world until the result is disposed.</summary>
    public LockInstance Lock() => _lock.Lock();

    /// <summary>Locks the world for some seconds of real time.</summary>
    public Task LockFor(float seconds) => _lock.IgnoreSecondClick(seconds);

    /// <summary>Returns the position on the ground under a point of the screen, in farm cells with fractions.</summary>
    public Vector2 ScreenToFieldPos(Vector2 point) => CameraController.ScreenToFieldPos(point);

    /// <summary>Returns the point of the ground under a point of the screen, in world units.</summary>
    public Vector3 ScreenToWorldPos(Vector2 point) => FieldSpace.ToWorld(ScreenToFieldPos(point));

    public Vector2 WorldToScreenPos(Vector3 position) => _cameras.TerrainCamera.WorldToScreen(position).AsVector2();

    public Ray ScreenToRay(Vector2 point) => _cameras.TerrainCamera.ScreenToRay(point);

    public void LateUpdate() => CameraController.Update();

    public T? GetGlobalComponent<T>() where T : WorldGlobalComponent => (T?)_globalComponents.GetValueOrDefault(typeof(T));

    public IEnumerable<WorldGlobalComponent> GetGlobalComponents() => _globalComponents.Values;

    /// <summary>Creates the components that all scenes share, as the features describe them, and disposes the old ones.</summary>
    public void InitWorldGlobalComponents()
    {
        DisposeGlobalComponents();
        foreach (var component in Features.All<GlobalComponent>().Select(part => part.Create()))
        {
            _globalComponents.Add(component.Type, component);
            component.WorldLoaded();
        }
    }

    protected override void OnCreate()
    {
        Instance = this;
        Object.Scene!.Add(_cameras);
        Own(DisposeGlobalComponents);
        PrepareGestures();
    }

    void DisposeGlobalComponents()
    {
        foreach (var component in _globalComponents.Values)
            component.Dispose();
        _globalComponents.Clear();
    }
}
