namespace Corvane.Gui.Network;

/// <summary>Runs an action when the player clicks a certain area. Unlike buttons, areas react as soon as the mouse button is pressed.</summary>
/// <param name="isEnabled">Returns whether the areas react to clicks.</param>
sealed class ClickAreas(Func<bool> isEnabled) : Component, IUpdate
{
    readonly Dictionary<UIRect, Action> _interactionCallbacks = [];

    /// <summary>The first finger that touched the screen in the last frame, or null.</summary>
    Touch? _touch;

    public void Add(UIRect area, Action clicked) => _interactionCallbacks[area] = clicked;

    public void Update()
    {
        if (ReadClick() is not { } position || !isEnabled())
            return;
        // Find all clicked areas first, because an action may change or hide them.
        var clicked = _interactionCallbacks.Where(area => area.Key.Object.Active && area.Key.ContainsScreen(position)).ToArray();
        foreach (var (_, action) in clicked)
            action();
    }

    protected override void OnDisable() => _touch = null;

    /// <summary>Returns where the player clicks in this frame, or null. Fingers click when they are lifted.</summary>
    Vector2? ReadClick()
    {
        var before = _touch;
        _touch = App.Input.Touches is [var first, ..] ? first : null;
        if (before is { } lifted && lifted.Id != _touch?.Id)
            return lifted.Position;
        return App.Input.Pressed(MouseButton.Left) ? App.Input.Mouse : null;
    }
}
