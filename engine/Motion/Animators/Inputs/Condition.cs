namespace Engine;

/// <summary>The condition of a transition between two animator states. It is built from inputs, such as <c>Open &amp; Speed &gt; 2</c>.</summary>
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

    /// <summary>True when the clip of the current state has played to its end.</summary>
    public static Condition Ended { get; } = new((Condition?)null, null);

    public static Condition operator &(Condition a, Condition b) => new(a, b);

    internal bool Holds(AnimatorInputs inputs, bool hasEnded)
    {
        if (_input != null)
            return _holds!(inputs[_input.Name]);
        return _first == null ? hasEnded : _first.Holds(inputs, hasEnded) && _second!.Holds(inputs, hasEnded);
    }

    /// <summary>All inputs on which the condition depends.</summary>
    internal IEnumerable<AnimatorInput> Inputs => _input != null ? [_input] : _first == null ? [] : _first.Inputs.Concat(_second!.Inputs);
}
