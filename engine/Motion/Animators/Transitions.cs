using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The transitions of an animator: for each condition, the name of the next state. The first one whose condition is true is taken.</summary>
public sealed class Transitions
{
    readonly List<Transition> _transitions = [];
    readonly Action<string>? _check;

    /// <param name="check">Called with the name of a new transition's target. Throws if there is no such state. Null while the states aren't known yet.</param>
    internal Transitions(Action<string>? check = null) => _check = check;

    public string this[Condition when]
    {
        set
        {
            _check?.Invoke(value);
            _transitions.Add(new(when, value, [.. when.Inputs.OfType<Trigger>().Select(trigger => trigger.Name)]));
        }
    }

    internal ReadOnlySpan<Transition> All => CollectionsMarshal.AsSpan(_transitions);

    internal IEnumerable<AnimatorInput> Inputs => _transitions.SelectMany(transition => transition.When.Inputs);
}

/// <summary>A transition to another animator state.</summary>
/// <param name="When">The condition that must be true.</param>
/// <param name="To">The name of the state to which the transition leads.</param>
/// <param name="Triggers">The names of the triggers that the transition resets.</param>
sealed record Transition(Condition When, string To, string[] Triggers);
