namespace Corvane.World;

/// <summary>Keeps the front of an object turned towards the camera.</summary>
public sealed class ViewOnCamera : Component, IUpdate
{
    /// <summary>The camera. Null means the camera of the world.</summary>
    public Camera? Viewer { get; init; }

    void IUpdate.Update()
    {
        if ((Viewer ?? Cameras.Instance?.TerrainCamera) is { } camera && camera.Object.WorldPosition - Object.WorldPosition is var offset && offset != default)
            Object.WorldRotation = Rotation.Look(offset);
    }
}

/// <summary>Keeps a flat object parallel to the screen. Runs late in the frame, when the camera has already moved.</summary>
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
