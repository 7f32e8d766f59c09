namespace Corvane;

/// <summary>Waits for several operations, one after another. Each is taken from the sequence only when the previous one has completed.</summary>
sealed class ListOfAwaitableAwaitable(IEnumerable<IAwaitable> awaitables) : Awaitable
{
    IEnumerator<IAwaitable>? _list = awaitables.GetEnumerator();
    IAwaitable? _current;
    Action? _callback;

    public override bool IsCompleted => _list == null;

    public override void OnCompleted(Action continuation)
    {
        bool isFirst = _callback == null;
        _callback += continuation;
        if (isFirst)
            Next();
    }

    public override void Cancel(Action continuation)
    {
        _callback -= continuation;
        if (_callback == null)
            _current?.Cancel(Next);
    }

    void Next()
    {
        while (_list != null && _list.MoveNext())
        {
            _current = _list.Current;
            if (_current.IsCompleted)
                continue;
            _current.OnCompleted(Next);
            return;
        }
        Utils.Take(ref _list)?.Dispose();
        _current = null;
        Utils.Take(ref _callback)?.Invoke();
    }
}
