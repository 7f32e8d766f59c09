namespace Corvane;

/// <summary>Raises events when the requirements of an object are met.</summary>
public sealed class PrerequisitesListener
{
    readonly IHasPrerequisites _prerequisites;
    Requirement? _current;
    Action? _changed, _completed;

    public PrerequisitesListener(IHasPrerequisites prerequisites)
    {
        _prerequisites = prerequisites;
        _current = prerequisites.GetRequirement();
        if (_current is not null)
            NextRequirement();
    }

    /// <summary>Raised when all requirements that were known so far are met. New ones may have appeared since.</summary>
    public event Action OnPrerequisitesChanged
    {
        add
        {
            if (_current is not null)
                _changed += value;
        }
        remove => _changed -= value;
    }

    /// <summary>Raised when all requirements are met. If they already are, new handlers are called immediately.</summary>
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

    void NextRequirement()
    {
        _changed?.Invoke();
        // Skips requirements that are met: Check returns true as long as one isn't.
        while (_current is not null && !_current.Check())
            _current = _current.next ?? _prerequisites.GetRequirement();
        if (_current is not null)
        {
            _current.GetAwaiter().OnCompleted(NextRequirement);
            return;
        }
        _changed = null;
        Utils.Take(ref _completed)?.Invoke();
    }
}
