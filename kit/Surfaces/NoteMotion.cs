namespace Corvane.Kit;

/// <summary>Animates a note that is visible for a few seconds: it drops in from above, swings, stops slightly tilted, and shrinks at the end.</summary>
public sealed class NoteMotion : Component
{
    /// <summary>How long the note is visible, in seconds.</summary>
    const float ShowTime = 4;

    /// <summary>How long the note grows at the beginning, and how long it shrinks at the end, in seconds.</summary>
    const float GrowTime = .2f;

    /// <summary>How long the note has been visible, in seconds.</summary>
    float _seconds;

    /// <summary>Whether the note has disappeared at the end of its time.</summary>
    public bool IsOver => _seconds >= ShowTime;

    /// <summary>Starts the animation, or restarts it if the note is still visible.</summary>
    public void Begin()
    {
        _seconds = 0;
        UpdatePose();
    }

    /// <summary>Continues the animation.</summary>
    /// <param name="seconds">The time since the last call.</param>
    public void Advance(float seconds)
    {
        _seconds += seconds;
        // The note doesn't disappear under the pointer, because a click could then hit what is behind it. If it is already shrinking, it gets its full
        // size back.
        if (Object.Rect.ContainsScreen(App.Input.Mouse))
            _seconds = MathF.Min(_seconds, ShowTime - GrowTime);
        UpdatePose();
    }

    /// <summary>Sets the position, the angle and the size of the note for the current time.</summary>
    void UpdatePose()
    {
        // The note drops more and more slowly. At the end, it rises again.
        const float dropTime = .3f, dropHeight = 60;
        float remainingDrop = 1 - MathF.Min(_seconds / dropTime, 1);
        float rise = 1 - MathF.Min((ShowTime - _seconds) / GrowTime, 1);
        Object.Rect.Shift = new(0, dropHeight * (remainingDrop * remainingDrop + rise));

        // The note swings around its final angle, less and less. Angles are in degrees, and the speed is in radians per second.
        const float finalAngle = -1.2f, swingAngle = 3, swingSpeed = 9, damping = 3;
        float swing = MathF.Exp(-damping * _seconds) * MathF.Sin(swingSpeed * _seconds);
        Object.Angles = new(0, 0, finalAngle + swingAngle * swing);

        // The size is never 0, because the pointer's position can't be converted into the space of an object without a size.
        float size = MathF.Min(_seconds, ShowTime - _seconds) / GrowTime;
        Object.Scale = new(Math.Clamp(size, .01f, 1));
    }
}
