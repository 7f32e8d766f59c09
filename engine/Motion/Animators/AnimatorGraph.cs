namespace Engine;

/// <summary>States and the ways between them. Shared by all animators that use it; checked when it is made: unknown states throw.</summary>
public sealed class AnimatorGraph
{
    readonly AnimatorState[] _states;

    /// <param name="states">The first is where an animator starts.</param>
    public AnimatorGraph(params ReadOnlySpan<AnimatorState> states)
    {
        if (states.IsEmpty)
            throw new ArgumentException("A graph needs a state.", nameof(states));
        _states = [.. states];
        Anywhere = new(Check);
        foreach (var state in states)
        {
            if (_states.Count(other => other.Name == state.Name) > 1)
                throw new ArgumentException($"Two states are called '{state.Name}'.", nameof(states));
            foreach (var way in state.Next.All)
                Check(way.To);
        }
    }

    public IReadOnlyList<AnimatorState> States => _states;

    /// <summary>Ways from every state, asked before the state's own.</summary>
    /// <remarks>They lead from a state into itself only by a trigger.</remarks>
    public Ways Anywhere { get; }

    internal AnimatorState? Find(string name)
    {
        foreach (var state in _states)
            if (state.Name == name)
                return state;
        return null;
    }

    internal bool HasTag(string tag)
    {
        foreach (var state in _states)
            if (state.Tag == tag)
                return true;
        return false;
    }

    internal AnimatorInput? FindInput(string name) => Inputs.GetValueOrDefault(name);

    /// <summary>Collected when first asked for: ways are added after the constructor.</summary>
    Dictionary<string, AnimatorInput> Inputs => field ??= _states.SelectMany(state => state.Next.Inputs).Concat(Anywhere.Inputs)
        .DistinctBy(input => input.Name).ToDictionary(input => input.Name);

    void Check(string name)
    {
        if (Find(name) == null)
            throw new ArgumentException($"A way leads to '{name}', which is no state. There are {string.Join(", ", _states.Select(state => state.Name))}.");
    }
}
