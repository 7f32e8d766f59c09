namespace Engine;

/// <summary>Toggles of which one is on.</summary>
public sealed class ToggleGroup
{
    Toggle? _current;

    /// <summary>The one that is on may be switched off without another.</summary>
    public bool AllowsNone { get; set; }

    public Toggle? Current => _current.Alive();

    internal void Tell(Toggle toggle, bool isOn)
    {
        var before = Current;
        if (isOn)
            _current = toggle;
        else if (before == toggle)
            _current = null;
        if (isOn && before != null && before != toggle)
            before.IsOn = false;
    }
}
