namespace Engine;

/// <summary>Finds a drag that the player began while nothing could react to it, so that it can still have an effect later.</summary>
public sealed class PendingDrag
{
    bool _isPressed;

    /// <summary>Where the press began. Null if the application could react to it, and after <see cref="Use"/>.</summary>
    Vector2? _start;

    /// <summary>Returns the screen position where such a drag began, or null if there is none. Must be called in each frame.</summary>
    /// <param name="pointer">The screen position of the pointer, or null if nothing is pressed.</param>
    /// <param name="isBlocked">Whether nothing can react to a press that begins now.</param>
    public Vector2? Find(Vector2? pointer, bool isBlocked)
    {
        if (!_isPressed)
            _start = isBlocked ? pointer : null;
        _isPressed = pointer != null;
        return _start is { } start && pointer is { } end && Vector2.Distance(start, end) > App.Pointers.DragThreshold ? start : null;
    }

    /// <summary>Ends the search until the next press, because something reacts to the drag now.</summary>
    public void Use() => _start = null;
}
