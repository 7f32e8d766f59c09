namespace Engine;

/// <summary>A state machine for animators: states with clips, and transitions between them. Several animators can share one.</summary>
public sealed class AnimatorGraph
{
    readonly AnimatorState[] _states;

    /// <summary>Creates a state machine. Throws if a transition leads to an unknown state.</summary>
    /// <param name="states">The states. An animator starts in the first one.</param>
    public AnimatorGraph(params ReadOnlySpan<AnimatorState> states)
    {
        if (states.IsEmpty)
            throw new ArgumentException("A graph needs at least one state.", nameof(states));
        _states = [.. states];
        Anywhere = new(Check);
        foreach (var state in states)
        {
            if (_states.Count(other => other.Name == state.Name) > 1)
                throw new ArgumentException($"Two states are called '{state.Name}'.", nameof(states));
            foreach (var transition in state.Next.All)
                Check(transition.To);
        }
    }

    public IReadOnlyList<AnimatorState> States => _states;

    /// <summary>Transitions that apply in every state. They are checked before those of the current state.</summary>
    /// <remarks>Such a transition only leads from a state to itself if its condition contains a trigger.</remarks>
    public Transitions Anywhere { get; }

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

    /// <summary>Returns the first transition from a state whose condition is true, or null.</summary>
    /// <param name="from">The state.</param>
    /// <param name="inputs">The values of the inputs.</param>
    /// <param name="hasEnded">Whether the state has ended, for <see cref="Condition.Ended"/>.</param>
    internal Transition? FindTransition(AnimatorState from, AnimatorInputs inputs, bool hasEnded)
    {
        foreach (var transition in Anywhere.All)
        {
            // Such a transition would enter the same state again and again.
            bool wouldRepeat = transition.To == from.Name && transition.Triggers.Length == 0;
            if (!wouldRepeat && transition.When.Holds(inputs, hasEnded))
                return transition;
        }
        foreach (var transition in from.Next.All)
            if (transition.When.Holds(inputs, hasEnded))
                return transition;
        return null;
    }

    internal AnimatorInput? FindInput(string name) => Inputs.GetValueOrDefault(name);

    /// <summary>The inputs of all transitions by name. Collected on first use, because transitions can be added after the constructor has run.</summary>
    Dictionary<string, AnimatorInput> Inputs => field ??= _states.SelectMany(state => state.Next.Inputs).Concat(Anywhere.Inputs)
        .DistinctBy(input => input.Name).ToDictionary(input => input.Name);

    void Check(string name)
    {
        if (Find(name) == null)
            throw new ArgumentException(
                $"A transition leads to '{name}', which isn't a state. The states are {string.Join(", ", _states.Select(state => state.Name))}.");
    }
}
