namespace Corvane.Kit;

/// <summary>Animates a note that is visible for a few seconds: it drops in from above, swings, stops slightly tilted, and shrinks at the end.</summary>
public sealed class NoteMotion : Component
{
    /// <summary>How long the note is visible, and how much of that time its arrival and its disappearance take, in seconds.</summary>
    const float ShowTime = 4, ArrivalTime = .3f, LeaveTime = .2f;

    /// <summary>How long the note has been visible, in seconds.</summary>
    float _seconds;

    /// <summary>Whether the note has disappeared at the end of its time.</summary>
    public bool IsOver => _seconds >= ShowTime;

    public void Begin()
    {
        _seconds = 0;
        Swing();
    }

    /// <summary>Continues the animation. The note doesn't disappear under the pointer: otherwise a click could hit what is behind it.</summary>
    /// <param name="seconds">The time since the last call.</param>
    public void Advance(float seconds)
    {
        _seconds += seconds;
        if (Object.Rect.ContainsScreen(App.Input.Mouse))
            _seconds = MathF.Min(_seconds, ShowTime - LeaveTime);
        Swing();
    }

    void Swing()
    {
        // Both are 1 while the note is in its place. The first one rises from 0 at the beginning, the second one falls to 0 at the end.
        float arrival = MathF.Min(_seconds / ArrivalTime, 1), stay = MathF.Min((ShowTime - _seconds) / LeaveTime, 1);
        float height = (1 - arrival) * (1 - arrival) + (1 - stay);
        float swing = MathF.Exp(-3 * _seconds) * MathF.Sin(_seconds * 9);
        Object.Rect.Shift = new(0, 60 * height);
        Object.Angles = new(0, 0, -1.2f + 3 * swing);
        Object.Scale = new(MathF.Max(.01f, MathF.Min(arrival * 1.5f, 1) * stay));
    }
}
