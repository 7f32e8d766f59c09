using Corvane.Contracts;

namespace Corvane;

/// <summary>The base interface of all contexts, through which a host uses the shared logic. The code that requests a context must dispose it.</summary>
public interface IContext : IDisposable;

/// <summary>The main interface through which a host, such as a game server, uses the shared logic. Returns the contexts for logins and players.</summary>
[PublicContext(true)]
public interface IGameContext : IContext
{
    Task Init();
    Task<IAuthorizationContext> GetAuthorizationContext();
    Task<IPlayerContext> GetPlayerContext(ProfileData profile, IContextConfigurations? configurations);
    Task<IPlayerReadonlyContext> GetPlayerReadonlyContext(ProfileData profile, IContextConfigurations? configurations);
    Task<IPlayerAdminContext> GetPlayerAdminContext(IPlayerContext player, IContextConfigurations? configurations);
}

/// <summary>A context that the host has to prepare before it can be used.</summary>
public interface IInitializableContext
{
    Task Configure(CancellationToken cancellation = default);
    Task InitContext(CancellationToken cancellation = default);
}

/// <summary>Identifies the player who has sent the first message of a connection.</summary>
public interface IAuthorizationContext : IContext
{
    Task<AuthorizationData> GetAuthorizationData(SharedMessage message, CancellationToken cancellation = default);
    Task<SharedLogicExtraInfo> GetSharedLogicExtraInfo(CancellationToken cancellation = default);
}
