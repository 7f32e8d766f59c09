namespace Corvane;

/// <summary>One player, to be read.</summary>
public interface IPlayerReadonlyContext : IContext
{
    Task<string?> GetId();
    Task<string?> GetName();

    /// <param name="message">A request or a read-only command.</param>
    /// <param name="seed">Seed of the random numbers that the message may draw.</param>
    Task<SharedLogicResult> Handle(SharedMessage message, int seed);
}

/// <summary>One connected player. The host calls one operation at a time.</summary>
public interface IPlayerContext : IPlayerReadonlyContext
{
    Task<SharedLogicResult> OnDisconnected();

    /// <summary>The host has stored the profile.</summary>
    Task OnProfileSaved();

    Task OnSessionDeactivated();
    Task OnSessionActivated();
}

/// <summary>Finds the stored profiles of other players.</summary>
public interface IPlayerProfileReadonlyRepository
{
    /// <summary>None when there is no such profile.</summary>
    Task<IPlayerReadonlyContext?> GetPlayerContext(
        string profileId, StringVersion? version, CancellationToken cancellation = default);
}
