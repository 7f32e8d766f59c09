namespace Engine;

/// <summary>Finds the objects that receive pointer events, and sends the events to their components.</summary>
internal static class PointerReceivers
{
    /// <summary>Returns the object if it receives any of these kinds of events, otherwise its nearest ancestor that does. Null if there is none.</summary>
    public static SceneObject? Find(SceneObject? from, PointerKind kinds)
    {
        for (var at = from.Alive(); at != null; at = at.Parent)
            for (int i = 0; i < at.ComponentItems.Count; i++)
                if (at.ComponentItems[i] is { IsRunning: true } component && Receives(component, kinds))
                    return at;
        return null;
    }

    /// <summary>Sends an event to all running components of an object that implement the interface for it. Exceptions are logged.</summary>
    /// <returns>False if the <see cref="Pointers.Gate"/> doesn't allow the event.</returns>
    public static bool Send(PointerKind kind, PointerEvent e, SceneObject receiver)
    {
        if (App.Pointers.Gate?.Allows(kind, e, receiver) == false)
            return false;
        // By index, because handlers may add or remove components.
        for (int i = 0; i < receiver.ComponentItems.Count; i++)
            if (receiver.ComponentItems[i] is { IsRunning: true } component)
                Send(kind, e, component);
        return true;
    }

    /// <summary>Sends an event to a component. Destroyed components receive it, too, because they may have to end a drag.</summary>
    public static void Send(PointerKind kind, PointerEvent e, Component component)
    {
        try
        {
            Call(kind, e, component);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, component);
        }
    }

    public static bool Receives(Component component, PointerKind kinds) =>
        (kinds & PointerKind.Up) != 0 && component is IPointerUp
        || (kinds & PointerKind.Down) != 0 && component is IPointerDown
        || (kinds & PointerKind.Click) != 0 && component is IPointerClick
        || (kinds & PointerKind.Enter) != 0 && component is IPointerEnter
        || (kinds & PointerKind.Exit) != 0 && component is IPointerExit
        || (kinds & PointerKind.DragBegin) != 0 && component is IPointerDragBegin
        || (kinds & PointerKind.Drag) != 0 && component is IPointerDrag
        || (kinds & PointerKind.DragEnd) != 0 && component is IPointerDragEnd
        || (kinds & PointerKind.Scroll) != 0 && component is IPointerScroll;

    static void Call(PointerKind kind, PointerEvent e, Component component)
    {
        switch (kind)
        {
            case PointerKind.Up:
                (component as IPointerUp)?.OnPointerUp(e);
                break;
            case PointerKind.Down:
                (component as IPointerDown)?.OnPointerDown(e);
                break;
            case PointerKind.Click:
                (component as IPointerClick)?.OnPointerClick(e);
                break;
            case PointerKind.Enter:
                (component as IPointerEnter)?.OnPointerEnter(e);
                break;
            case PointerKind.Exit:
                (component as IPointerExit)?.OnPointerExit(e);
                break;
            case PointerKind.DragBegin:
                (component as IPointerDragBegin)?.OnPointerDragBegin(e);
                break;
            case PointerKind.Drag:
                (component as IPointerDrag)?.OnPointerDrag(e);
                break;
            case PointerKind.DragEnd:
                (component as IPointerDragEnd)?.OnPointerDragEnd(e);
                break;
            case PointerKind.Scroll:
                (component as IPointerScroll)?.OnPointerScroll(e);
                break;
        }
    }
}
