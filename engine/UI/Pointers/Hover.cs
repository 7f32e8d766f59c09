namespace Engine;

/// <summary>Keeps track of what a pointer is over, whether it is pressed or not.</summary>
internal sealed class Hover(int pointer)
{
    SceneObject? _taker;

    public PointerEvent Event { get; } = new() { Pointer = pointer };

    /// <summary>Sends an exit event to the object that the pointer has left, and an enter event to the one that it is over now.</summary>
    public void Update(SceneObject? over)
    {
        var taker = Takers.Find(over, PointerKind.Enter | PointerKind.Exit);
        if (taker == _taker)
            return;
        var left = _taker.Alive();
        _taker = taker;
        Event.Over = over;
        if (left is { IsLive: true })
            Takers.Give(PointerKind.Exit, Event, left);
        if (taker is { IsLive: true })
            Takers.Give(PointerKind.Enter, Event, taker);
    }
}
