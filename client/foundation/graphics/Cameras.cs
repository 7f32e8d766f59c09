namespace Corvane;

/// <summary>The cameras of the world.</summary>
public sealed class Cameras : SingletonBehaviour<Cameras>
{
    /// <summary>Reflections are blurred by the waves: fewer pixels do.</summary>
    const int ReflectionShare = 3;

    public Cameras()
    {
        Children = [ReflectionCamera, TerrainCamera];
        ReflectionCamera.BeforeCull = MirrorTerrainCamera;
    }

    /// <summary>Draws the whole world. All rays go through it.</summary>
    public Camera TerrainCamera { get; } = new() { Background = Color.Hex(0x4CBFDC), Orthographic = true, Near = 20, Far = 200 };

    /// <summary>Sees from below the ground what lies in the water, upside down.</summary>
    public Camera ReflectionCamera { get; } = new() { Order = -1, Background = Color.Clear, Orthographic = true, Near = 20, Far = 200, Layers = LayersUtils.LayerReflected, Enabled = false };

    public bool IsWorldVisible => TerrainCamera.Enabled;

    /// <summary>The world is drawn from now on, or no longer.</summary>
    public Signal<bool> VisibilityChanged { get; } = new();

    /// <summary>Behind screens that cover it all the world needn't be drawn.</summary>
    public void SetWorldVisible(bool visible)
    {
        bool changes = TerrainCamera.Enabled != visible;
        TerrainCamera.Enabled = visible;
        ReflectionCamera.Enabled = visible && ReflectionCamera.Target != null;
        if (changes)
            VisibilityChanged.Raise(visible);
    }

    /// <summary>Behind the loading screen, each frame of a half-built world only takes time from its building.</summary>
    public void SetLoadingMode(bool loading) => SetWorldVisible(!loading);

    /// <summary>Draws the world for a picture, also behind a screen that covers it. Then it is as it was, even if there is no picture.</summary>
    /// <param name="capture">Takes it.</param>
    /// <param name="change">Makes the world look different, and returns what undoes it. Null: it is shown as it is.</param>
    public RenderTarget Capture(Func<RenderTarget> capture, Func<Action>? change = null)
    {
        bool isVisible = IsWorldVisible;
        var undo = change?.Invoke();
        SetWorldVisible(true);
        try
        {
            return capture();
        }
        finally
        {
            SetWorldVisible(isVisible);
            undo?.Invoke();
        }
    }

    /// <summary>What somebody would see now who looked at another part of the world. Belongs to the caller.</summary>
    /// <param name="center">On the ground.</param>
    /// <param name="size">Half the height of the view.</param>
    /// <param name="change">As in <see cref="Capture"/>.</param>
    public RenderTarget TakePhoto(Vector3 center, float size, Func<Action>? change = null) => Capture(() => App.Graphics.Capture(withUI: false), () =>
    {
        var undo = change?.Invoke();
        var eye = TerrainCamera.Object;
        var (place, usual) = (eye.WorldPosition, TerrainCamera.Size);
        eye.WorldPosition = center + eye.Forward * (place.Y / eye.Forward.Y);
        TerrainCamera.Size = size;
        return () =>
        {
            (eye.WorldPosition, TerrainCamera.Size) = (place, usual);
            undo?.Invoke();
        };
    });

    /// <summary>Painted shadows lie on a layer of their own.</summary>
    public void UpdateShadowCamera(bool shadow) => TerrainCamera.Layers = shadow ? LayerMask.All : ~(LayerMask)LayersUtils.LayerShadow;

    /// <summary>Lets the water show what stands by it.</summary>
    public void UpdateReflectCamera(bool reflect)
    {
        ReflectionCamera.Target?.Dispose();
        var size = App.Window.Size / ReflectionShare;
        ReflectionCamera.Target = reflect ? new RenderTarget(Math.Max(1, (int)size.X), Math.Max(1, (int)size.Y)) { Name = "Reflections" } : null;
        App.Graphics.Globals.Set("_WaterReflect", ReflectionCamera.Target);
        SetWorldVisible(IsWorldVisible);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        UpdateShadowCamera(Quality.IsShadow);
        UpdateReflectCamera(Quality.IsReflection);
        Own(App.Window.Resized.Follow(() => UpdateReflectCamera(Quality.IsReflection)));
        Own(() => ReflectionCamera.Target?.Dispose());
    }

    void MirrorTerrainCamera()
    {
        var eye = TerrainCamera.Object;
        var mirror = new Vector3(1, -1, 1);
        ReflectionCamera.Size = TerrainCamera.Size;
        ReflectionCamera.Object.WorldPosition = eye.WorldPosition * mirror;
        ReflectionCamera.Object.WorldRotation = Rotation.Look(eye.Forward * mirror);
    }
}
