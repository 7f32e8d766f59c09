namespace Corvane;

/// <summary>Waits for several operations, one after another. Each is taken from the sequence only when the previous one has completed.</summary>
/// <remarks>The wait begins with the first caller. Don't use the object again after all callers have cancelled: it would skip the pending operation.</remarks>
sealed class ListOfAwaitableAwaitable(IEnumerable<IAwaitable> awaitables) : OnDemandAwaitable
{
    IEnumerator<IAwaitable>? _list = awaitables.Where(operation => !operation.IsCompleted).GetEnumerator();

    /// <summary>The operation that must complete next. Null before the first and after the last one.</summary>
    IAwaitable? _current;

    public override bool IsCompleted => _list == null;

    protected override void Start() => Next();

    protected override void Stop() => _current?.Cancel(Next);

    /// <summary>Waits for the next pending operation, and is called again when that has completed. Without one, ends the whole wait.</summary>
    void Next()
    {
        _current = _list?.MoveNext() == true ? _list.Current : null;
        if (_current != null)
        {
            _current.OnCompleted(Next);
            return;
        }
        Utils.Take(ref _list)?.Dispose();
        Finish();
    }
}
