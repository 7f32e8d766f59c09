namespace Corvane;

/// <summary>The result of handling one message on a server.</summary>
public sealed class SharedLogicResult
{
    public SharedLogicResult(SharedMessage message, bool forceUpdate)
    {
        ArgumentNullException.ThrowIfNull(message);
        Message = message;
        ForceUpdate = forceUpdate;
    }

    public SharedMessage Message { get; }

    /// <summary>
    /// Whether the host should store the profile at once, because actions are waiting for that. See
    /// <see cref="ServerProfile.AddAfterProfileSaved"/>.
    /// </summary>
    public bool ForceUpdate { get; }
}
