namespace Corvane;

/// <summary>Waits for several operations, one after another. Each is taken from the sequence only when the previous one has completed.</summary>
/// <remarks>The wait begins with the first caller. If all callers cancel, the next one continues where the wait has stopped.</remarks>
sealed class ListOfAwaitableAwaitable(IEnumerable<IAwaitable> awaitables) : OnDemandAwaitable
{
    readonly IEnumerator<IAwaitable> _list = awaitables.GetEnumerator();

    /// <summary>The operation that was taken last from the sequence. Before the first one, an operation that is already completed.</summary>
    IAwaitable _current = AlwaysAwaitable.Instance;

    bool _isCompleted;

    public override bool IsCompleted => _isCompleted;

    /// <summary>Waits for the next operation that hasn't completed yet. Called again when that has completed.</summary>
    protected override void Start()
    {
        while (_current.IsCompleted)
        {
            if (!_list.MoveNext())
            {
                _list.Dispose();
                _isCompleted = true;
                Resume();
                return;
            }
            _current = _list.Current;
        }
        _current.OnCompleted(Start);
    }

    protected override void Stop() => _current.Cancel(Start);
}
