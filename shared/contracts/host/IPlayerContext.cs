namespace Corvane;

/// <summary>Read-only access to one player.</summary>
public interface IPlayerReadonlyContext : IContext
{
    Task<string?> GetId();
    Task<string?> GetName();

    /// <summary>Handles a message and returns the reply.</summary>
    /// <param name="message">A request or a read-only command.</param>
    /// <param name="seed">The seed of the random numbers that the message uses.</param>
    Task<SharedLogicResult> Handle(SharedMessage message, int seed);
}

/// <summary>Access to a connected player. The host waits for each call to end before it makes the next one.</summary>
/// <remarks><see cref="LocalServer"/> only calls <see cref="IPlayerReadonlyContext.Handle"/>. The methods below are for other hosts.</remarks>
public interface IPlayerContext : IPlayerReadonlyContext
{
    /// <summary>Notes in the profile when the connection ended.</summary>
    /// <returns>A message with the changed data of the profile, which the host stores.</returns>
    Task<SharedLogicResult> OnDisconnected();

    /// <summary>Called after the host has stored the profile.</summary>
    Task OnProfileSaved();

    /// <summary>Marks the player as offline, and does what <see cref="OnProfileSaved"/> does.</summary>
    Task OnSessionDeactivated();

    /// <summary>Marks the player as online.</summary>
    Task OnSessionActivated();
}

/// <summary>Finds the stored profiles of other players.</summary>
public interface IPlayerProfileReadonlyRepository
{
    /// <summary>Returns read-only access to a player's profile, or null if the profile doesn't exist.</summary>
    Task<IPlayerReadonlyContext?> GetPlayerContext(
        string profileId, StringVersion? version, CancellationToken cancellation = default);
}
