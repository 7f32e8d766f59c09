namespace Engine;

/// <summary>Connects toggles so that only one of them can be on at a time.</summary>
public sealed class ToggleGroup
{
    Toggle? _current;

    /// <summary>Whether the current toggle can be switched off without switching on another one. <see cref="Toggle.IsOn"/> checks this.</summary>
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
