namespace Engine;

/// <summary>The values that the inputs of a graph have in one animator.</summary>
sealed class AnimatorInputs
{
    readonly Dictionary<string, float> _values = [];

    /// <summary>Whether an input was changed, or another state has begun, since the animator last looked for transitions.</summary>
    public bool HaveNews { get; set; } = true;

    /// <summary>The clock time of the last news. A transition that they cause counts as taken at this time.</summary>
    public double NewsTime { get; set; }

    /// <summary>The value of an input by its name, or 0 if it was never set.</summary>
    public float this[string name]
    {
        get => _values.GetValueOrDefault(name);
        set => _values[name] = value;
    }
}
