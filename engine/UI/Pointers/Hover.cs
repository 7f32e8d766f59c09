namespace Engine;

/// <summary>Keeps track of which object is under a pointer, even while the pointer isn't pressed.</summary>
internal sealed class Hover(int pointer)
{
    SceneObject? _receiver;

    public PointerEvent Event { get; } = new() { Pointer = pointer };

    /// <summary>Sends an exit event to the object that the pointer has left, and an enter event to the one that it is over now.</summary>
    public void Update(SceneObject? over)
    {
        var receiver = PointerReceivers.Find(over, PointerKind.Enter | PointerKind.Exit);
        if (receiver == _receiver)
            return;
        var left = _receiver.Alive();
        _receiver = receiver;
        Event.Over = over;
        if (left is { IsLive: true })
            PointerReceivers.Send(PointerKind.Exit, Event, left);
        if (receiver is { IsLive: true })
            PointerReceivers.Send(PointerKind.Enter, Event, receiver);
    }
}
