namespace Engine;

/// <summary>Remembers the last clicks, to recognise series of quick clicks and clicks that were meant for another object.</summary>
/// <remarks>
/// There are three questions about a click that quickly follows another one. Is it part of a double click (the result of <see cref="AddPress"/>)? Would
/// it do the same thing on the same object again (<see cref="IsRepeated"/>)? Or has a new object just appeared under the pointer, for example in a
/// window that the first click has opened, and the click wasn't meant for this object (<see cref="CatchStrayClick"/>)?
/// </remarks>
internal sealed class ClickHistory(Pointers pointers)
{
    /// <summary>The last press, and how many quick presses of the same object there have been in a row.</summary>
    (SceneObject? On, double Time, Vector2 Position, int Count) _pressed;

    /// <summary>The last click that had an effect.</summary>
    (SceneObject? On, double Time, Vector2 Position) _answered = (null, double.NegativeInfinity, default);

    /// <summary>Adds a press. Returns how many quick presses of the same object there have been in a row.</summary>
    /// <param name="receiver">The object that receives a click if the pointer is released now, or null.</param>
    /// <param name="position">The screen position.</param>
    public int AddPress(SceneObject? receiver, Vector2 position)
    {
        // Clicks needn't be at exactly the same position, but clicks at both ends of a text field aren't a double click.
        bool isNext = receiver != null && receiver == _pressed.On && pointers.Now - _pressed.Time < ClickTimes.Next
            && pointers.AreNear(position, _pressed.Position);
        _pressed = (receiver, pointers.Now, position, isNext ? _pressed.Count + 1 : 1);
        return _pressed.Count;
    }

    /// <summary>Adds a click that had an effect.</summary>
    public void AddAnswered(SceneObject receiver, Vector2 position) => _answered = (receiver, pointers.Now, position);

    /// <inheritdoc cref="Pointers.IsRepeated"/>
    public bool IsRepeated(SceneObject receiver) => _answered.On == receiver && pointers.IsSecondClick(_answered.Time);

    /// <inheritdoc cref="Pointers.CatchStrayClick"/>
    public bool CatchStrayClick(SceneObject receiver, Vector2 position, float seconds)
    {
        double since = pointers.Now - _answered.Time;
        if (_answered.On == receiver || since >= seconds || !pointers.AreNear(position, _answered.Position))
            return false;
        // Each quick click restarts the time limit, so a whole series of them is ignored. Slower clicks don't restart it, so one of them is soon accepted.
        if (since < ClickTimes.Next)
            _answered.Time = pointers.Now;
        return true;
    }
}
