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
    /// Whether actions are waiting until the host has stored the profile. See
    /// <see cref="ServerProfile.AddAfterProfileSaved"/>.
    /// </summary>
    public bool ForceUpdate { get; }
}
