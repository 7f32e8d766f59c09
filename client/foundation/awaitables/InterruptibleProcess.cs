namespace Corvane;

/// <summary>Tracks an operation that can start again before it has ended, such as loading a picture. A token for each start tells whether there is a newer one.</summary>
public sealed class InterruptibleProcess
{
    int _processId;

    public Token New() => new(this, Interlocked.Increment(ref _processId));

    public readonly struct Token(InterruptibleProcess process, int processId)
    {
        /// <summary>Whether the operation has been started again. Check this after each await, and stop if it is true.</summary>
        public bool interrupted => process._processId != processId;
    }
}
