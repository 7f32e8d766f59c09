namespace Engine;

/// <summary>Keeps track of which object is under each pointer: the mouse, and the fingers on the screen.</summary>
internal sealed class HoverList(Pointers pointers)
{
    readonly List<Hover> _hovers = [];

    /// <summary>Whether the mouse has left the window. Its last position then doesn't count.</summary>
    bool _mouseIsOutside;

    /// <summary>Whether a pointer may be over another object than at the last <see cref="Update"/>.</summary>
    bool _isOutdated;

    /// <summary>Makes the next <see cref="Update"/> search for the objects under the pointers again.</summary>
    public void MarkOutdated() => _isOutdated = true;

    /// <summary>Returns the state of a pointer, which begins with this call if the pointer is new.</summary>
    public Hover Of(int pointer)
    {
        // A lambda for Find would allocate memory at each movement.
        foreach (var hover in _hovers)
            if (hover.Event.Pointer == pointer)
                return hover;
        var added = new Hover(pointer);
        _hovers.Add(added);
        return added;
    }

    /// <summary>Changes the position of a pointer. The objects receive their events at the next <see cref="Update"/>.</summary>
    public void Move(int pointer, Vector2 position)
    {
        Of(pointer).Event.MoveTo(position);
        if (pointer == Pointers.Mouse)
            _mouseIsOutside = false;
        MarkOutdated();
    }

    /// <summary>Sends exit and enter events if another object is under a pointer now. Objects can also move under a resting pointer.</summary>
    public void Update()
    {
        if (!_isOutdated && !AppHost.Current.Layout.Canvases.Changed)
            return;
        _isOutdated = false;
        // By index, because handlers can add and remove pointers.
        for (int i = 0; i < _hovers.Count; i++)
        {
            var hover = _hovers[i];
            bool isOutside = hover.Event.Pointer == Pointers.Mouse && _mouseIsOutside;
            hover.Update(pointers.Enabled && !isOutside ? pointers.Top(hover.Event.Position) : null);
        }
    }

    /// <summary>Sends an exit event to the object under the mouse, because the mouse has left the window.</summary>
    public void LeaveWindow()
    {
        _mouseIsOutside = true;
        Of(Pointers.Mouse).Update(null);
    }

    /// <summary>Removes a finger that was lifted. The object that it was over receives an exit event.</summary>
    public void Remove(int finger)
    {
        var hover = Of(finger);
        _hovers.Remove(hover);
        hover.Update(null);
    }

    public void RemoveFingers()
    {
        // The exit events of a finger can make others end, too.
        foreach (var hover in new Backwards<Hover>(_hovers))
            if (hover.Event.Pointer != Pointers.Mouse)
                Remove(hover.Event.Pointer);
    }
}
