namespace Corvane.World;

// Zooms with the mouse wheel.
public sealed partial class WorldCameraController
{
    /// <summary>The size to which the view changes, and the screen position where the ground stays in place. Null if the wheel isn't zooming.</summary>
    (float Size, Vector2 Around)? _zoom;

    /// <summary>How fast the size changes, per second.</summary>
    float _zoomVelocity;

    /// <summary>Zooms in by some notches of the mouse wheel, or out if they are negative. Does nothing while the game moves the camera.</summary>
    /// <param name="around">The position of the pointer on the screen. The ground stays in place there.</param>
    public void Zoom(float notches, Vector2 around)
    {
        // The factor by which one notch changes the size.
        const float scrollWheelKoef = .87f;
        if (IsBusy)
            return;
        StopControl(ControlCoroutineType.Nudge);
        // Quick notches add up, even if the view hasn't reached the size for the previous ones.
        float size = (_zoom?.Size ?? Size) * MathF.Pow(scrollWheelKoef, notches);
        _zoom = (ClampSize(size), around);
    }

    /// <summary>Continues the zoom by one frame.</summary>
    void StepZoom()
    {
        // The approximate duration of a zoom, in seconds, and a difference that can't be seen.
        const float zoomTime = .08f, unseen = .005f;
        if (_zoom is not var (size, around))
            return;
        var ground = ScreenToFieldPos(around);
        _camera.Size = MathUtils.SmoothDamp(Size, size, ref _zoomVelocity, zoomTime, App.Clock.Delta);
        if (MathF.Abs(size - Size) < unseen)
        {
            _camera.Size = size;
            _zoom = null;
            _zoomVelocity = 0;
        }
        UpdateCamera(ClampPosition(Focus + ground - ScreenToFieldPos(around)));
    }
}
