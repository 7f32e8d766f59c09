namespace Corvane;

/// <summary>Callbacks by the moment at which they are due. The earliest stand at the end, from where they leave without moving the others.</summary>
/// <typeparam name="T">What the moments are measured in.</typeparam>
public sealed class SortedListOfCallbacks<T> where T : IComparable<T>
{
    readonly List<(T time, Action action)> _schedule = [];

    /// <summary>It runs once, in the first update that is later than <paramref name="time"/>.</summary>
    /// <remarks>Of callbacks with the same moment the one scheduled last runs first.</remarks>
    public void Schedule(Action action, T time)
    {
        int low = 0, high = _schedule.Count;
        while (low < high)
        {
            int middle = (low + high) / 2;
            if (_schedule[middle].time.CompareTo(time) >= 0)
                low = middle + 1;
            else
                high = middle;
        }
        _schedule.Insert(low, (time, action));
    }

    /// <summary>Withdraws the callback's latest moment.</summary>
    public void Unschedule(Action action)
    {
        for (int i = 0; i < _schedule.Count; i++)
            if (_schedule[i].action == action)
            {
                _schedule.RemoveAt(i);
                return;
            }
    }

    /// <summary>Moves what is due into the list.</summary>
    public void FillCurrentActions(List<Action> actions, T now)
    {
        for (int last = _schedule.Count - 1; last >= 0 && _schedule[last].time.CompareTo(now) < 0; last--)
        {
            actions.Add(_schedule[last].action);
            _schedule.RemoveAt(last);
        }
    }

    public void Clear() => _schedule.Clear();
}
