namespace Corvane;

/// <summary>Runs an action at the end of the current block, even after an exception: <c>using var end = new Finally(() => _isBusy = false);</c></summary>
public readonly struct Finally(Action action) : IDisposable
{
    public void Dispose() => action();
}
