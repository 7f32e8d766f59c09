namespace Corvane;

/// <summary>For something that is begun anew before it has ended, like loading a picture: each start takes a token, which tells when a newer one exists.</summary>
public sealed class InterruptibleProcess
{
    int _processId;

    public Token New() => new(this, Interlocked.Increment(ref _processId));

    public readonly struct Token(InterruptibleProcess process, int processId)
    {
        /// <summary>Ask after every await: if so, a newer start does the rest.</summary>
        public bool interrupted => process._processId != processId;
    }
}
