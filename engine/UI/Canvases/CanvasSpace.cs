namespace Engine;

public enum CanvasSpace
{
    /// <summary>Over everything, without a camera. World positions below it are pixels.</summary>
    Screen,

    /// <summary>Filling the view of <see cref="Canvas.Camera"/>, sorted with what it draws.</summary>
    Camera,

    /// <summary>Standing in the world like any object.</summary>
    World,
}
