namespace Corvane;

/// <summary>The cameras of the world.</summary>
public sealed class Cameras : SingletonBehaviour<Cameras>
{
    public Cameras() => Children = [TerrainCamera];

    /// <summary>Draws the whole world. All rays go through it.</summary>
    public Camera TerrainCamera { get; } = new() { Background = Color.Hex(0x4CBFDC), Orthographic = true, Near = 20, Far = 200 };

    public bool IsWorldVisible => TerrainCamera.Enabled;

    /// <summary>Behind screens that cover it all the world needn't be drawn.</summary>
    public void SetWorldVisible(bool visible) => TerrainCamera.Enabled = visible;

    /// <summary>Behind the loading screen, each frame of a half-built world only takes time from its building.</summary>
    public void SetLoadingMode(bool loading) => SetWorldVisible(!loading);

    /// <summary>Painted shadows lie on a layer of their own.</summary>
    public void UpdateShadowCamera(bool shadow) => TerrainCamera.Layers = shadow ? LayerMask.All : ~(LayerMask)LayersUtils.LayerShadow;

    protected override void OnCreate()
    {
        base.OnCreate();
        UpdateShadowCamera(Quality.IsShadow);
    }
}
