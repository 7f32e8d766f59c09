namespace Corvane;

/// <summary>The cameras that draw the world.</summary>
public sealed class Cameras : SingletonBehaviour<Cameras>
{
    /// <summary>The factor by which reflections are smaller than the window. The waves blur them anyway.</summary>
    const int ReflectionShare = 3;

    public Cameras()
    {
        // The reflections are drawn first, because the water in the main picture shows them.
        ReflectionCamera.Order = -1;
        ReflectionCamera.Layers = LayersUtils.LayerReflected;
        ReflectionCamera.Enabled = false;
        ReflectionCamera.BeforeCull = MirrorTerrainCamera;
        Children = [ReflectionCamera, TerrainCamera];
    }

    /// <summary>The main camera, which draws the whole world. Screen positions are converted to the world with this camera.</summary>
    public Camera TerrainCamera { get; } = CreateCamera(Color.Hex(0x4CBFDC));

    /// <summary>Draws reflections in the water: it looks from below the ground at the objects beside the water.</summary>
    public Camera ReflectionCamera { get; } = CreateCamera(Color.Clear);

    public bool IsWorldVisible => TerrainCamera.Enabled;

    /// <summary>Raised when the world starts or stops being drawn.</summary>
    public Signal<bool> VisibilityChanged { get; } = new();

    /// <summary>Starts or stops drawing the world. It needn't be drawn while a screen covers it completely.</summary>
    public void SetWorldVisible(bool visible)
    {
        bool changes = TerrainCamera.Enabled != visible;
        TerrainCamera.Enabled = visible;
        ReflectionCamera.Enabled = visible && ReflectionCamera.Target != null;
        if (changes)
            VisibilityChanged.Raise(visible);
    }

    /// <summary>Hides the world while it is loading behind the loading screen, so that drawing doesn't slow down the loading.</summary>
    public void SetLoadingMode(bool loading) => SetWorldVisible(!loading);

    /// <summary>Takes a picture of the world, even if the world is currently hidden. Restores everything afterwards.</summary>
    /// <param name="takePicture">Draws the visible world into a picture.</param>
    /// <param name="change">Changes the world for the picture and returns an action that undoes this. Null changes nothing.</param>
    public RenderTarget Capture(Func<RenderTarget> takePicture, Func<Action>? change = null)
    {
        bool isVisible = IsWorldVisible;
        var undo = change?.Invoke();
        using var end = new Finally(() =>
        {
            SetWorldVisible(isVisible);
            undo?.Invoke();
        });
        SetWorldVisible(true);
        return takePicture();
    }

    /// <summary>Takes a picture of another part of the world. The caller must dispose it.</summary>
    /// <param name="center">The point of the ground at the centre of the picture.</param>
    /// <param name="size">Half the height of the view, in world units.</param>
    /// <param name="change">Changes the world for the picture and returns an action that undoes this. Null changes nothing.</param>
    public RenderTarget TakePhoto(Vector3 center, float size, Func<Action>? change = null) => Capture(() =>
    {
        var eye = TerrainCamera.Object;
        var (usualPosition, usualSize) = (eye.WorldPosition, TerrainCamera.Size);
        using var end = new Finally(() => (eye.WorldPosition, TerrainCamera.Size) = (usualPosition, usualSize));
        // The camera keeps its height and its direction.
        eye.WorldPosition = center + eye.Forward * (usualPosition.Y / eye.Forward.Y);
        TerrainCamera.Size = size;
        return App.Graphics.Capture(withUI: false);
    }, change);

    /// <summary>Shows or hides all painted shadows: those of <see cref="ShadowRenderer"/> and those of plants.</summary>
    public void UpdateShadowCamera(bool shadow) => TerrainCamera.Layers = shadow ? LayerMask.All : ~(LayerMask)LayersUtils.LayerShadow;

    /// <summary>Enables or disables reflections in the water. Their picture depends on the size of the window, so this is repeated when it changes.</summary>
    public void UpdateReflectCamera(bool reflect)
    {
        ReflectionCamera.Target?.Dispose();
        var size = App.Window.Size / ReflectionShare;
        ReflectionCamera.Target = reflect ? new RenderTarget(Math.Max(1, (int)size.X), Math.Max(1, (int)size.Y)) { Name = "Reflections" } : null;
        App.Graphics.Globals.Set("_WaterReflect", ReflectionCamera.Target);
        ReflectionCamera.Enabled = reflect && IsWorldVisible;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        UpdateShadowCamera(Quality.IsShadow);
        UpdateReflectCamera(Quality.IsReflection);
        Own(App.Window.Resized.Follow(() => UpdateReflectCamera(Quality.IsReflection)));
        Own(() => ReflectionCamera.Target?.Dispose());
    }

    /// <summary>Creates a camera for the world. What it shows is about 90 world units in front of it.</summary>
    static Camera CreateCamera(Color background) => new() { Background = background, Orthographic = true, Near = 20, Far = 200 };

    /// <summary>Moves the reflection camera to the mirror image of the main camera below the ground.</summary>
    void MirrorTerrainCamera()
    {
        var eye = TerrainCamera.Object;
        var mirror = new Vector3(1, -1, 1);
        ReflectionCamera.Size = TerrainCamera.Size;
        ReflectionCamera.Object.WorldPosition = eye.WorldPosition * mirror;
        ReflectionCamera.Object.WorldRotation = Rotation.Look(eye.Forward * mirror);
    }
}
