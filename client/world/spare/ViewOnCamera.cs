namespace Corvane.World;

/// <summary>Keeps the front of its thing turned to whoever looks: for a face, a lens, a flower that follows.</summary>
public sealed class ViewOnCamera : Component, IUpdate
{
    /// <summary>None is that of the world.</summary>
    public Camera? Viewer { get; init; }

    void IUpdate.Update()
    {
        if ((Viewer ?? Cameras.Instance?.TerrainCamera) is { } camera && camera.Object.WorldPosition - Object.WorldPosition is var way && way != default)
            Object.WorldRotation = Rotation.Look(way);
    }
}

/// <summary>Keeps a flat picture parallel to the screen, also when the camera has moved in this frame.</summary>
public sealed class ViewOnCameraUI : Component, ILateUpdate
{
    /// <inheritdoc cref="ViewOnCamera.Viewer"/>
    public Camera? Viewer { get; init; }

    void ILateUpdate.LateUpdate()
    {
        if ((Viewer ?? Cameras.Instance?.TerrainCamera) is { } camera)
            Object.WorldRotation = Rotation.Look(camera.Object.Forward);
    }
}
