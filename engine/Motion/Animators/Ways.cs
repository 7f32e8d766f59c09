using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The transitions of an animator: names of states by the conditions that lead there. The first condition that is true counts.</summary>
public sealed class Ways
{
    readonly List<Way> _ways = [];
    readonly Action<string>? _check;

    /// <param name="check">Throws if no state has the given name. Null while the states aren't known yet.</param>
    internal Ways(Action<string>? check = null) => _check = check;

    public string this[Condition when]
    {
        set
        {
            _check?.Invoke(value);
            _ways.Add(new(when, value, [.. when.Inputs.OfType<Trigger>().Select(trigger => trigger.Name)]));
        }
    }

    internal ReadOnlySpan<Way> All => CollectionsMarshal.AsSpan(_ways);

    internal IEnumerable<AnimatorInput> Inputs => _ways.SelectMany(way => way.When.Inputs);
}

/// <summary>A transition to another animator state.</summary>
/// <param name="When">The condition that must be true.</param>
/// <param name="To">The name of the state to which the transition leads.</param>
/// <param name="Triggers">The names of the triggers that the transition resets.</param>
sealed record Way(Condition When, string To, string[] Triggers);
