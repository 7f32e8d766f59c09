namespace Engine;

/// <summary>What a pointer is over, pressed or not.</summary>
internal sealed class Hover(int pointer)
{
    SceneObject? _taker;

    public PointerEvent Event { get; } = new() { Pointer = pointer };

    /// <summary>Tells whoever the pointer left and whoever it came to.</summary>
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
