namespace Corvane.Gui;

// Converts positions in the world to positions on a canvas.
public static partial class GUIUtils
{
    /// <summary>Returns where a point of the world appears on a canvas, in its UI units instead of pixels. Returns (0, 0) if no world is loaded.</summary>
    public static Vector2 WorldToScreen(Vector3 worldPos, Canvas canvas)
    {
        // A canvas without a camera of its own lies above the world, which the terrain camera shows.
        var camera = canvas.Camera.Alive() ?? Cameras.Instance?.TerrainCamera;
        return camera == null ? default : camera.WorldToScreen(worldPos).AsVector2() / canvas.ScaleFactor;
    }
}
