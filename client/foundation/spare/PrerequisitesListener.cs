namespace Corvane;

/// <summary>Raises events when the requirements of an object are met, such as the player level that a building needs.</summary>
/// <remarks>It waits from its creation until no requirement is left, and can't be stopped. Remove handlers that are no longer needed from the events.</remarks>
public sealed class PrerequisitesListener
{
    readonly IHasPrerequisites _prerequisites;

    /// <summary>The unmet requirement that the listener waits for, linked to further ones. Null when all are met.</summary>
    Requirement? _current;

    Action? _completed;

    public PrerequisitesListener(IHasPrerequisites prerequisites)
    {
        _prerequisites = prerequisites;
        _current = prerequisites.GetRequirement();
        NextRequirement();
    }

    /// <summary>Raised each time all known requirements are met, before the listener asks the object for new ones.</summary>
    public event Action? OnPrerequisitesChanged;

    /// <summary>Raised once, when the object has no unmet requirements any more. Handlers that are added later are called immediately.</summary>
    public event Action OnPrerequisitesCompleted
    {
        add
        {
            if (_current is null)
                value();
            else
                _completed += value;
        }
        remove => _completed -= value;
    }

    /// <summary>Waits for the requirements that are still unmet, or raises <see cref="OnPrerequisitesCompleted"/> if there are none.</summary>
    void NextRequirement()
    {
        while (_current is { IsMet: true })
            _current = _current.next ?? _prerequisites.GetRequirement();
        if (_current is null)
            Utils.Take(ref _completed)?.Invoke();
        else
            // This also waits for the requirements that are linked to the current one.
            _current.GetAwaiter().OnCompleted(OnAllMet);
    }

    void OnAllMet()
    {
        OnPrerequisitesChanged?.Invoke();
        NextRequirement();
    }
}
