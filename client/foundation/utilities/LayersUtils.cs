namespace Corvane;

/// <summary>The layers by which cameras and rays select objects.</summary>
public static class LayersUtils
{
    public static readonly Layer LayerDefault = Layer.Default;
    public static readonly Layer LayerTerrain = Layer.Named("Terrain");
    public static readonly Layer LayerEntity = Layer.Named("Entity");
    public static readonly Layer LayerShadow = Layer.Named("Shadow");
    public static readonly Layer LayerSelection = Layer.Named("Selection");
    public static readonly Layer LayerUi = Layer.Named("UI");
    public static readonly Layer TrafficColliderLayer = Layer.Named("TrafficCollider");

    /// <summary>Objects that are reflected in the water.</summary>
    public static readonly Layer LayerReflected = Layer.Named("Reflected");

    public static readonly Layer LayerOutline = Layer.Named("Outline");
}
