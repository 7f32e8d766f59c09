namespace Engine;

public enum CanvasSpace
{
    /// <summary>The canvas lies on top of everything, without a camera. World positions of its objects are screen pixels.</summary>
    Screen,

    /// <summary>The canvas fills the view of <see cref="Canvas.Camera"/>. Its sorting order decides what it covers in the world.</summary>
    Camera,

    /// <summary>The canvas has a position in the world, like any other object.</summary>
    World,
}
