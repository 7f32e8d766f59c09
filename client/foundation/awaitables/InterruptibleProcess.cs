namespace Corvane;

/// <summary>Detects that an operation, such as loading a picture, was interrupted or has started again. Each start creates a <see cref="Token"/>.</summary>
public sealed class InterruptibleProcess
{
    int _processId;

    public Token New() => new(this, Interlocked.Increment(ref _processId));
    public void Interrupt() => New();

    public readonly struct Token(InterruptibleProcess process, int processId)
    {
        /// <summary>Whether the operation was interrupted or started again after this token was created. Check this after each await.</summary>
        public bool interrupted => process._processId != processId;
    }
}
