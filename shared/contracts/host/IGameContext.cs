using Corvane.Contracts;

namespace Corvane;

/// <summary>Something that a host ends when it is done with it.</summary>
public interface IContext : IDisposable;

/// <summary>The shared logic as a host sees it: the door to everything else.</summary>
[PublicContext(true)]
public interface IGameContext : IContext
{
    Task Init();
    Task<IAuthorizationContext> GetAuthorizationContext();
    Task<IPlayerContext> GetPlayerContext(ProfileData profile, IContextConfigurations? configurations);
    Task<IPlayerReadonlyContext> GetPlayerReadonlyContext(ProfileData profile, IContextConfigurations? configurations);
    Task<IPlayerAdminContext> GetPlayerAdminContext(IPlayerContext player, IContextConfigurations? configurations);
}

/// <summary>A context that a host prepares before it uses it.</summary>
public interface IInitializableContext
{
    Task Configure(CancellationToken cancellation = default);
    Task InitContext(CancellationToken cancellation = default);
}

/// <summary>Finds out who the sender of a first message is.</summary>
public interface IAuthorizationContext : IContext
{
    Task<AuthorizationData> GetAuthorizationData(SharedMessage message, CancellationToken cancellation = default);
    Task<SharedLogicExtraInfo> GetSharedLogicExtraInfo(CancellationToken cancellation = default);
}
