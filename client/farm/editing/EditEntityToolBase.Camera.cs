using Corvane.World;

namespace Corvane.Farm;

// Moves the camera while the player drags the edited object near an edge of the window. It goes on while the pointer rests there, until the land ends.
public abstract partial class EditEntityToolBase<TResult, TData>
{
    /// <summary>The width of the area along each edge, as a fraction of the window, and the camera's speed at the very edge, in cells per second.</summary>
    const float EdgeWidth = .1f, MaxSpeed = 10;

    bool _cameraMoving;

    /// <summary>Moves the camera towards the edges that are near the pointer, or stops it. Must be called whenever the pointer has moved.</summary>
    void MoveCameraAtEdge(Vector2 pointer)
    {
        var position = pointer / App.Window.Size;
        float right = GetEdgeOffset(position.X), up = GetEdgeOffset(position.Y);
        if (right == 0 && up == 0)
        {
            StopCamera();
            return;
        }
        _cameraMoving = true;
        // Up on the screen is away from the player on the ground.
        var direction = FieldSpace.FromWorld(FieldSpace.Right * right - FieldSpace.Near * up);
        WorldController.Instance!.CameraController.MoveCameraToEdge(direction * MaxSpeed, onComplete: () => _cameraMoving = false);
    }

    void StopCamera()
    {
        if (!_cameraMoving)
            return;
        _cameraMoving = false;
        // Sets the speed to 0 instead of ending the movement, because the camera may still have to return to the edge of the land.
        WorldController.Instance?.CameraController.MoveCameraToEdge(default);
    }

    /// <summary>Returns -1 at position 0 and 1 at position 1. Further inside the window, the result is closer to 0, and in most of it exactly 0.</summary>
    static float GetEdgeOffset(float position) => Math.Clamp(position / EdgeWidth - 1, -1, 0) + Math.Clamp((position - 1) / EdgeWidth + 1, 0, 1);
}
