namespace Corvane.Gui;

// Closes screens, always the top one first. Methods whose names end with Imp only run as a part of a queued change, which then activates the top screen.
public sealed partial class ScreenController
{
    /// <summary>The event that is dispatched when a screen has closed.</summary>
    /// <param name="outsideClick">Whether it has closed because the player has clicked outside the screen.</param>
    public readonly record struct ScreenClose(UIScreen screen, bool outsideClick) : EventManager.IEvent;

    /// <summary>Closes a screen if it is the top one. Otherwise does nothing.</summary>
    public Task PopScreen(UIScreen screen) => Queue(() => PopScreenImp(screen));

    /// <inheritdoc cref="PopScreen(UIScreen)"/>
    public Task PopScreen<T>() where T : UIScreen => Queue(() => GetScreenNow<T>() is { } screen ? PopScreenImp(screen) : Task.CompletedTask);

    /// <summary>Closes all screens above this one. This one must be open. If that isn't certain, call <see cref="Uncover"/>.</summary>
    public Task PopScreenTo(UIScreen screen) => Queue(() => PopScreenToImp(screen));

    /// <summary>Closes all screens above the one of this type. Does nothing if that screen hasn't been created yet.</summary>
    public Task PopScreenTo<T>() where T : UIScreen => GetScreenNow<T>() is { } screen ? PopScreenTo(screen) : Task.CompletedTask;

    /// <summary>Closes all screens above <paramref name="screen"/>. Does nothing if that screen is no longer open.</summary>
    public Task Uncover(UIScreen screen) => Queue(() => HasInStack(screen) ? PopScreenToImp(screen) : Task.CompletedTask);

    /// <summary>Closes all screens except the lowest one, which contains the HUD. To open something else afterwards, use <see cref="LeaveFor{T}"/>.</summary>
    public Task CloseAllScreens() => Queue(() => _stack is [var lowest, ..] ? PopScreenToImp(lowest) : Task.CompletedTask);

    async Task PopScreenImp(UIScreen screen)
    {
        if (Peek() != screen)
            return;
        // The world can be used again while a panel in front of it closes.
        using (screen.screenControlMode == UIScreen.ScreenControlMode.None ? null : Lock())
            await CloseScreenImp(screen);
    }

    /// <summary>Closes the top screens until this one is on top or only one is left.</summary>
    async Task PopScreenToImp(UIScreen screen)
    {
        if (_stack.Count == 0 || Peek() == screen)
            return;
        do
            await CloseScreenImp(_stack[^1]);
        while (_stack.Count > 1 && Peek() != screen);
    }

    /// <summary>Removes a screen from the stack and plays its closing animation.</summary>
    async Task CloseScreenImp(UIScreen screen)
    {
        _stack.Remove(screen);
        // The screens behind this one must be visible while it closes.
        _backdrop.Clear(screen);
        PropagateVisibility(_stack.Count - 1, visible: true);
        try
        {
            await screen.OnDeactivate(pop: true);
            await screen.OnClose();
        }
        finally
        {
            // Hide the screen even if an animation has failed, because the screen is no longer in the stack.
            screen.EndClose();
            screen.fade?.DisposeTexture();
        }
    }

    /// <summary>Shows or hides the screen at an index of the stack, then the screens behind it. Stops at the first one that needs no change.</summary>
    void PropagateVisibility(int from, bool visible)
    {
        for (int i = from; i >= 0 && _stack[i].visible != visible; i--)
            _stack[i].OnVisibilityChange(visible);
    }
}
