using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Names of states by the conditions that lead there. The first condition that holds counts.</summary>
public sealed class Ways
{
    readonly List<Way> _ways = [];
    readonly Action<string>? _check;

    /// <param name="check">Throws for a name that no state has; null while the states aren't known yet.</param>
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

/// <param name="Triggers">Used up by going this way.</param>
sealed record Way(Condition When, string To, string[] Triggers);
