namespace Engine;

/// <summary>Computes how scrolled content slows down, springs back and follows the mouse wheel. Offsets are UI units from the top left.</summary>
internal sealed class ScrollMotion
{
    /// <summary>How quickly content loses its speed, while it rolls and past its end. After one second divided by this number, a third is left.</summary>
    const float Slowdown = 3.2f, SlowdownPastEnd = 25;

    /// <summary>The speed below which rolling content stops, in UI units per second.</summary>
    const float StillSpeed = 12;

    /// <summary>The distance for one notch of the mouse wheel, in UI units.</summary>
    const float WheelStep = 110;

    /// <summary>The time after which a third of the way is left, when content follows the wheel and when it springs back. In seconds.</summary>
    const float WheelTime = .07f, SpringTime = .09f;

    /// <summary>The time after which content that the pointer doesn't move counts as held still, in seconds.</summary>
    const float RestTime = .1f;

    /// <summary>The shortest time over which the speed of a drag is measured, in seconds.</summary>
    const float ShortestStep = .008f;

    /// <summary>The speed of rolling content, in UI units per second.</summary>
    Vector2 _speed;

    /// <summary>How far the content must still move to follow the mouse wheel.</summary>
    Vector2 _wheel;

    /// <summary>The offset and the time at which the speed of a drag was last measured.</summary>
    (Vector2 Offset, double Time) _tracked;

    public Vector2 Offset { get; set; }

    public bool IsMoving { get; private set; }

    /// <summary>Returns how far dragged content moves past its end. The farther it is dragged, the less it follows, up to half the size of the view.</summary>
    /// <param name="past">How far past the end the content would be if it followed the pointer exactly.</param>
    /// <param name="view">The size of the view.</param>
    public static Vector2 LimitOverscroll(Vector2 past, Vector2 view)
    {
        return new(Axis(past.X, view.X), Axis(past.Y, view.Y));

        static float Axis(float past, float view)
        {
            if (view <= 0)
                return 0;
            // Grows from 0 towards 1.
            float share = 1 - 1 / (MathF.Abs(past) * .55f / view + 1);
            return MathF.Sign(past) * view * share * .5f;
        }
    }

    public void Stop()
    {
        _speed = default;
        _wheel = default;
        _tracked.Time = 0;
        IsMoving = false;
    }

    /// <summary>Measures how fast the pointer is dragging the content.</summary>
    public void Track(double now)
    {
        float seconds = (float)(now - _tracked.Time);
        // A fast mouse reports many small steps, too short to measure the speed of each.
        if (seconds < ShortestStep)
            return;
        var speed = seconds < RestTime ? (Offset - _tracked.Offset) / seconds : default;
        // Smoothed, because the steps of a mouse are uneven.
        _speed = Vector2.Lerp(_speed, speed, .6f);
        _tracked = (Offset, now);
    }

    /// <summary>Whether the pointer has held the content still for a moment. If it is released then, the content doesn't keep rolling.</summary>
    public bool RestedSince(double now) => now - _tracked.Time > RestTime;

    /// <summary>Makes the content follow the mouse wheel.</summary>
    /// <param name="notches">How far the wheel was turned on each axis.</param>
    /// <param name="range">The largest offset on each axis.</param>
    public void Turn(Vector2 notches, Vector2 range)
    {
        _speed = default;
        // Ignores turns past the end of the content, so that the content reacts immediately when the wheel is turned back.
        _wheel = Vector2.Clamp(Offset + _wheel + notches * WheelStep, Vector2.Zero, range) - Offset;
    }

    /// <summary>Moves the content for one frame. Returns false when the content has stopped.</summary>
    /// <param name="seconds">The time since the last frame.</param>
    /// <param name="range">The largest offset on each axis.</param>
    /// <param name="elastic">Whether the content can move past its end and spring back. Otherwise, it stops there.</param>
    public bool Step(float seconds, Vector2 range, bool elastic)
    {
        var step = _wheel * (1 - MathF.Exp(-seconds / WheelTime));
        _wheel -= step;
        // The last small rest is covered at once. Otherwise, it would take forever.
        if (_wheel.LengthSquared() < .1f)
        {
            step += _wheel;
            _wheel = default;
        }
        Offset += step + _speed * seconds;
        _speed *= MathF.Exp(-Slowdown * seconds);
        if (_speed.LengthSquared() < StillSpeed * StillSpeed)
            _speed = default;

        var inside = Vector2.Clamp(Offset, Vector2.Zero, range);
        var past = Offset - inside;
        if (past != default)
        {
            // Past its end, the content quickly loses its speed and springs back.
            float slower = MathF.Exp(-seconds * SlowdownPastEnd);
            _speed *= new Vector2(past.X == 0 ? 1 : slower, past.Y == 0 ? 1 : slower);
            past *= elastic ? MathF.Exp(-seconds / SpringTime) : 0;
            Offset = inside + (past.LengthSquared() < .05f ? default : past);
        }
        IsMoving = _speed != default || _wheel != default || Offset != inside;
        return IsMoving;
    }
}
