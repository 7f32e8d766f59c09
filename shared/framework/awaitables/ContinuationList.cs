namespace Corvane;

/// <summary>Those who wait. Each is called once: a method that is resumed twice runs on past what it awaits next.</summary>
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
