using Corvane.Contracts;

namespace Corvane;

/// <summary>The base interface of all contexts, through which a host uses the shared logic. The code that requests a context must dispose it.</summary>
public interface IContext : IDisposable;

/// <summary>The main interface through which a host, such as a game server, uses the shared logic. Returns the contexts for logins and players.</summary>
/// <remarks>
/// The attribute allows hosts to use this interface. The host can pass its settings to the methods, or null; <see cref="SharedLogicCore"/> doesn't need them.
/// </remarks>
[PublicContext(true)]
public interface IGameContext : IContext
{
    /// <summary>Prepares the context, unless it is an <see cref="IInitializableContext"/>: then the methods of that interface do this.</summary>
    Task Init();

    Task<IAuthorizationContext> GetAuthorizationContext();
    Task<IPlayerContext> GetPlayerContext(ProfileData profile, IContextConfigurations? configurations);
    Task<IPlayerReadonlyContext> GetPlayerReadonlyContext(ProfileData profile, IContextConfigurations? configurations);
    Task<IPlayerAdminContext> GetPlayerAdminContext(IPlayerContext player, IContextConfigurations? configurations);
}

/// <summary>A context that the host has to prepare in two steps before it can be used.</summary>
public interface IInitializableContext
{
    /// <summary>The first step: makes this the context of the process, and prepares what needs no game data, such as the serialization.</summary>
    Task Configure(CancellationToken cancellation = default);

    /// <summary>The second step: loads what operators can change, and allows the host to open profiles from now on.</summary>
    Task InitContext(CancellationToken cancellation = default);
}

/// <summary>Identifies the player who has sent the first message of a connection.</summary>
public interface IAuthorizationContext : IContext
{
    /// <summary>Returns the id of the player's profile. Creates a profile for a new player.</summary>
    /// <param name="message">The first message, which contains the login request.</param>
    Task<AuthorizationData> GetAuthorizationData(SharedMessage message, CancellationToken cancellation = default);

    /// <summary>Returns information about the shared logic itself. The game doesn't support this.</summary>
    Task<SharedLogicExtraInfo> GetSharedLogicExtraInfo(CancellationToken cancellation = default);
}
