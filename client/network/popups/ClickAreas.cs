namespace Corvane.Gui.Network;

/// <summary>Runs an action when the player clicks a certain area: presses the mouse button there, or lifts a finger.</summary>
/// <remarks>It reads the input itself, so it doesn't need the events that buttons receive.</remarks>
sealed class ClickAreas(Func<bool> isEnabled) : Component, IUpdate
{
    readonly Dictionary<UIRect, Action> _interactionCallbacks = [];

    /// <summary>The first finger that touched the screen in the last frame, or null.</summary>
    Touch? _touch;

    public void Add(UIRect area, Action clicked) => _interactionCallbacks[area] = clicked;

    public void Update()
    {
        var before = _touch;
        _touch = App.Input.Touches is [var first, ..] ? first : null;
        if (!isEnabled())
            return;
        // A finger clicks where it is lifted, wherever it was put down.
        if (before is { } lifted && lifted.Id != _touch?.Id)
            Click(lifted.Position);
        else if (App.Input.Pressed(MouseButton.Left))
            Click(App.Input.Mouse);
    }

    protected override void OnDisable() => _touch = null;

    void Click(Vector2 position)
    {
        // Find all clicked areas first, because an action may change or hide them.
        var clicked = _interactionCallbacks.Where(area => area.Key.Object.Active && area.Key.ContainsScreen(position)).ToArray();
        foreach (var (_, action) in clicked)
            action();
    }
}
