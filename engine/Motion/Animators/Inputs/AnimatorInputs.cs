namespace Engine;

/// <summary>The values that the inputs of a graph have in one animator.</summary>
sealed class AnimatorInputs
{
    readonly Dictionary<string, float> _values = [];

    /// <summary>The value of an input by its name, or 0 if it was never set.</summary>
    public float this[string name]
    {
        get => _values.GetValueOrDefault(name);
        set => _values[name] = value;
    }
}
