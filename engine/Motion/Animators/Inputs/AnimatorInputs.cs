namespace Engine;

/// <summary>The values that one animator has for the inputs of its graph.</summary>
sealed class AnimatorInputs
{
    readonly Dictionary<string, float> _values = [];

    /// <summary>0 until it is set.</summary>
    public float this[string name]
    {
        get => _values.GetValueOrDefault(name);
        set => _values[name] = value;
    }
}
