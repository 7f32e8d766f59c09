namespace Corvane;

/// <summary>Detects that an operation, such as loading a picture, has started again before it ended. Each start creates a <see cref="Token"/>.</summary>
public sealed class InterruptibleProcess
{
    int _processId;

    public Token New() => new(this, Interlocked.Increment(ref _processId));

    public readonly struct Token(InterruptibleProcess process, int processId)
    {
        /// <summary>Whether the operation has started again since this token was created. Check this after each await, and stop if it is true.</summary>
        public bool interrupted => process._processId != processId;
    }
}
