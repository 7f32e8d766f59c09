namespace Engine;

/// <summary>Keeps the selected object, and tells its <see cref="ISelectable"/>s when the selection changes.</summary>
sealed class Selection
{
    SceneObject? _selected;

    /// <summary>The selected object. Null if nothing is selected.</summary>
    public SceneObject? Current
    {
        get => _selected.Alive();
        set
        {
            if (_selected == value)
                return;
            var before = _selected.Alive();
            _selected = value;
            Tell(before, false);
            // The old object's handler may have selected another object.
            if (_selected == value)
                Tell(value, true);
        }
    }

    /// <summary>Selects the nearest object with an <see cref="ISelectable"/>: the pressed one or an ancestor. If there is none, ends the selection.</summary>
    /// <param name="pressed">The pressed object, or null.</param>
    public void SelectAt(SceneObject? pressed)
    {
        var found = pressed;
        while (found != null && found.Get<ISelectable>() is not Component { IsRunning: true })
            found = found.Parent;
        Current = found;
    }

    /// <summary>Ends the selection if its object is no longer live.</summary>
    public void EndIfLost()
    {
        if (_selected is not { IsLive: false } gone)
            return;
        // The setter wouldn't tell an object that is already destroyed.
        _selected = null;
        Tell(gone, false);
    }

    static void Tell(SceneObject? thing, bool selected)
    {
        for (int i = 0; i < thing?.ComponentItems.Count; i++)
            if (thing.ComponentItems[i] is ISelectable selectable)
                Guard.Run(() => selectable.OnSelected(selected), thing.ComponentItems[i]);
    }
}
