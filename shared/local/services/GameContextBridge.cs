using Corvane.Contracts;

namespace Corvane;

/// <summary>Gives the services access to the game context, which is created after them.</summary>
public sealed class GameContextBridge : IGameContext
{
    IGameContext _context = null!;

    public void SetGameContext(IGameContext context) => _context = context;

    public Task Init() => throw new NotImplementedException();

    public Task<IAuthorizationContext> GetAuthorizationContext() => _context.GetAuthorizationContext();

    public Task<IPlayerContext> GetPlayerContext(ProfileData profile, IContextConfigurations? configurations) =>
        _context.GetPlayerContext(profile, configurations);

    public Task<IPlayerReadonlyContext> GetPlayerReadonlyContext(ProfileData profile, IContextConfigurations? configurations) =>
        _context.GetPlayerReadonlyContext(profile, configurations);

    public Task<IPlayerAdminContext> GetPlayerAdminContext(IPlayerContext player, IContextConfigurations? configurations) =>
        _context.GetPlayerAdminContext(player, configurations);

    public void Dispose()
    {
    }
}
