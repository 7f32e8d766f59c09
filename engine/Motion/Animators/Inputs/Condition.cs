namespace Engine;

/// <summary>What must hold for an animator to change its state. Made of inputs, such as <c>Open &amp; Speed &gt; 2</c>.</summary>
public sealed class Condition
{
    readonly AnimatorInput? _input;
    readonly Func<float, bool>? _holds;
    readonly Condition? _first, _second;

    internal Condition(AnimatorInput input, Func<float, bool> holds)
    {
        _input = input;
        _holds = holds;
    }

    Condition(Condition? first, Condition? second)
    {
        _first = first;
        _second = second;
    }

    /// <summary>The state's clip has played through.</summary>
    public static Condition Ended { get; } = new((Condition?)null, null);

    public static Condition operator &(Condition a, Condition b) => new(a, b);

    internal bool Holds(AnimatorInputs inputs, bool hasEnded)
    {
        if (_input != null)
            return _holds!(inputs[_input.Name]);
        return _first == null ? hasEnded : _first.Holds(inputs, hasEnded) && _second!.Holds(inputs, hasEnded);
    }

    /// <summary>All inputs that it asks.</summary>
    internal IEnumerable<AnimatorInput> Inputs => _input != null ? [_input] : _first == null ? [] : _first.Inputs.Concat(_second!.Inputs);
}
