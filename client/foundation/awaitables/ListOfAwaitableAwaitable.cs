namespace Corvane;

/// <summary>Waits for several operations, one after another. Each is taken from the sequence only when the previous one has completed.</summary>
/// <remarks>The wait begins with the first caller. If all callers cancel, a later one doesn't wait for the operation that was pending.</remarks>
sealed class ListOfAwaitableAwaitable(IEnumerable<IAwaitable> awaitables) : OnDemandAwaitable
{
    IEnumerator<IAwaitable>? _list = awaitables.GetEnumerator();

    /// <summary>The operation that was taken last from the sequence. Null before the first and after the last one.</summary>
    IAwaitable? _current;

    public override bool IsCompleted => _list == null;

    protected override void Start() => Next();

    protected override void Stop() => _current?.Cancel(Next);

    /// <summary>Waits for the next operation that hasn't completed yet. Called again when that has completed.</summary>
    void Next()
    {
        while (_list?.MoveNext() == true)
        {
            _current = _list.Current;
            if (_current.IsCompleted)
                continue;
            _current.OnCompleted(Next);
            return;
        }
        Utils.Take(ref _list)?.Dispose();
        _current = null;
        Finish();
    }
}
