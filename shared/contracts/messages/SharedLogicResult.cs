namespace Corvane;

/// <summary>What came of handling one message on the server side.</summary>
public sealed class SharedLogicResult
{
    public SharedLogicResult(SharedMessage message, bool forceUpdate)
    {
        ArgumentNullException.ThrowIfNull(message);
        Message = message;
        ForceUpdate = forceUpdate;
    }

    public SharedMessage Message { get; }

    /// <summary>The client should take the whole profile anew.</summary>
    public bool ForceUpdate { get; }
}
