namespace Engine;

/// <summary>Computes how scrolled content slows down, springs back and follows the mouse wheel. Offsets are UI units from the top left.</summary>
internal sealed class ScrollMotion
{
    const float Slowdown = 3.2f, SpringTime = .09f, WheelStep = 110, WheelTime = .07f, StillSpeed = 12;

    /// <summary>The shortest time over which the speed of a drag is measured, in seconds.</summary>
    const float ShortestStep = .008f;

    Vector2 _speed, _wheel, _trackedOffset;
    double _trackedAt;

    public Vector2 Offset { get; set; }

    public bool IsMoving { get; private set; }

    /// <summary>Returns how far dragged content moves past its end. The farther it is dragged, the less it follows, up to half the size of the view.</summary>
    /// <param name="past">How far past the end the content would be if it followed the pointer exactly.</param>
    /// <param name="view">The size of the view.</param>
    public static Vector2 LimitOverscroll(Vector2 past, Vector2 view)
    {
        static float Axis(float past, float view) => view <= 0 ? 0 : MathF.Sign(past) * view * (1 - 1 / (MathF.Abs(past) * .55f / view + 1)) * .5f;
        return new(Axis(past.X, view.X), Axis(past.Y, view.Y));
    }

    public void Stop()
    {
        _speed = _wheel = default;
        _trackedAt = 0;
        IsMoving = false;
    }

    /// <summary>Measures how fast the pointer is dragging the content.</summary>
    public void Track(double now)
    {
        float seconds = (float)(now - _trackedAt);
        // A fast mouse reports many small steps, too short to measure the speed of each.
        if (seconds < ShortestStep)
            return;
        var speed = seconds < .1f ? (Offset - _trackedOffset) / seconds : default;
        _speed = Vector2.Lerp(_speed, speed, .6f);
        (_trackedOffset, _trackedAt) = (Offset, now);
    }

    /// <summary>Whether the pointer has held the content still for 0.1 seconds. If it is released then, the content doesn't keep rolling.</summary>
    public bool RestedSince(double now) => now - _trackedAt > .1;

    public void Turn(Vector2 notches, Vector2 range)
    {
        _speed = default;
        // Ignores turns past the end of the content, so that the content reacts immediately when the wheel is turned back.
        _wheel = Vector2.Clamp(Offset + _wheel + notches * WheelStep, Vector2.Zero, range) - Offset;
    }

    /// <summary>Moves the content for one frame. Returns false when the content has stopped.</summary>
    public bool Step(float seconds, Vector2 range, bool elastic)
    {
        var wheel = _wheel * (1 - MathF.Exp(-seconds / WheelTime));
        _wheel -= wheel;
        if (_wheel.LengthSquared() < .1f)
        {
            wheel += _wheel;
            _wheel = default;
        }
        Offset += wheel + _speed * seconds;
        _speed *= MathF.Exp(-Slowdown * seconds);
        if (_speed.LengthSquared() < StillSpeed * StillSpeed)
            _speed = default;

        var inside = Vector2.Clamp(Offset, Vector2.Zero, range);
        var past = Offset - inside;
        if (past != default)
        {
            // Past its end, the content quickly loses its speed and springs back.
            _speed *= new Vector2(past.X == 0 ? 1 : MathF.Exp(-seconds * 25), past.Y == 0 ? 1 : MathF.Exp(-seconds * 25));
            past *= elastic ? MathF.Exp(-seconds / SpringTime) : 0;
            Offset = inside + (past.LengthSquared() < .05f ? default : past);
        }
        return IsMoving = _speed != default || _wheel != default || Offset != inside;
    }
}
