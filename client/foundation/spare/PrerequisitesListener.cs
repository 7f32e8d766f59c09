namespace Corvane;

/// <summary>Tells when something that the player may not have yet comes closer, and when nothing stands in the way any more.</summary>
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

    /// <summary>One requirement is met and the next one is waited for.</summary>
    public event Action OnPrerequisitesChanged
    {
        add
        {
            if (_current is not null)
                _changed += value;
        }
        remove => _changed -= value;
    }

    /// <summary>Calls at once when nothing is missing already.</summary>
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
        while (_current is not null && !_current.Check())
            _current = _current.next ?? _prerequisites.GetRequirement();
        if (_current is not null)
        {
            _current.GetAwaiter().OnCompleted(NextRequirement);
            return;
        }
        _changed = null;
        var completed = _completed;
        _completed = null;
        completed?.Invoke();
    }
}
