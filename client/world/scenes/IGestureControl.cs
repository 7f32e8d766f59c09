namespace Corvane.World;

/// <summary>What owns a press on the world. Points are pixels of the screen.</summary>
public interface IGestureControl
{
    /// <summary>A drag that begins during the gesture goes to the camera instead.</summary>
    bool stopOnDrag { get; }

    void StartGestureControl(Vector2 point);

    /// <summary>The pointer passed this point. A slow frame has many of them; only what follows the way needs them all.</summary>
    void PassOver(Vector2 point) { }

    /// <summary>Called every frame while pressed, and when the pointer is lifted. False ends the gesture.</summary>
    bool UpdateGestureControl(Vector2 point, float seconds);

    /// <param name="point">Where it ended.</param>
    /// <param name="seconds">How long it took.</param>
    /// <param name="touchUp">The button was lifted. Else the gesture ended by itself or was replaced.</param>
    void StopGestureControl(Vector2 point, float seconds, bool touchUp);
}
