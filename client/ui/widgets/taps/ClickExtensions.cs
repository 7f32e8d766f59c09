namespace Corvane.Gui;

public static class ClickExtensions
{
    /// <summary>Makes an object of the UI clickable. Replaces the handler that an earlier call has set.</summary>
    public static void AddClickEvent(this SceneObject thing, Action handler)
    {
        if (thing.Get<Graphic>() is not { TakesPointers: true })
            thing.Add(new TouchArea());
        thing.GetClickHandler().callback = handler;
    }

    /// <summary>Removes a click handler. Does nothing if another handler has replaced it.</summary>
    public static void RemoveClickEvent(this SceneObject thing, Action handler)
    {
        if (thing.Get<Graphic>() != null && thing.GetClickHandler() is { } clicks && clicks.callback == handler)
            clicks.callback = null;
    }

    public static ClickHandler GetClickHandler(this SceneObject thing) =>
        thing.Get<IClickHandlerProvider>()?.ClickHandler ?? thing.GetOrAdd<ClickHandler>();
}
