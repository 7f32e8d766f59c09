namespace Corvane;

/// <summary>
/// The continuations of the code that awaits an operation. Each is called only once, because a second call would
/// break the awaiting method.
/// </summary>
sealed class ContinuationList
{
    List<Action> _waiting = [];

    public void Add(Action continuation) => _waiting.Add(continuation);

    public void RemoveLast(Action continuation)
    {
        int index = _waiting.LastIndexOf(continuation);
        if (index >= 0)
            _waiting.RemoveAt(index);
    }

    public void Run()
    {
        var waiting = _waiting;
        _waiting = [];
        foreach (var continuation in waiting)
            continuation();
    }
}
