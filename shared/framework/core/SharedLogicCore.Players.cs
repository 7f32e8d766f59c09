using Corvane.Contracts;

namespace Corvane;

// Lets the host identify players and open their profiles. The parameters that the methods ignore are part of IGameContext.
public partial class SharedLogicCore
{
    public Task<IAuthorizationContext> GetAuthorizationContext()
    {
        ThrowIfDisposed();
        return GetAuthorizationContextInt();
    }

    public Task<IPlayerContext> GetPlayerContext(ProfileData profile, IContextConfigurations? configurations) =>
        Task.FromResult<IPlayerContext>(OpenProfile(profile));

    // Opens the profile as for writing, which is safe: commands that only read run on a copy of it.
    public Task<IPlayerReadonlyContext> GetPlayerReadonlyContext(ProfileData profile, IContextConfigurations? configurations) =>
        Task.FromResult<IPlayerReadonlyContext>(OpenProfile(profile));

    public Task<IPlayerAdminContext> GetPlayerAdminContext(IPlayerContext player, IContextConfigurations? configurations)
    {
        ThrowIfDisposed();
        return GetPlayerAdminContextInt();
    }

    // The next two methods aren't abstract, because programs without players use this class itself. "Int" stands for "internal".

    /// <summary>Returns what a host needs to find the profile of a player who logs in. Programs with players must override this.</summary>
    protected virtual Task<IAuthorizationContext> GetAuthorizationContextInt() => throw MustBeOverridden();

    /// <summary>Returns what administrators need to change a player's profile. Backends with tools for administrators must override this.</summary>
    protected virtual Task<IPlayerAdminContext> GetPlayerAdminContextInt() => throw MustBeOverridden();

    static NotImplementedException MustBeOverridden() => new("Must be overriden in inherited class");

    ServerProfile OpenProfile(ProfileData profile)
    {
        ThrowIfDisposed();
        return new(profile);
    }

    /// <summary>Throws an exception if the shared logic was disposed, and also if it isn't initialized yet.</summary>
    void ThrowIfDisposed()
    {
        if (!_isInitialized)
            throw new SharedLogicException(ErrorType.NotReady, "Shared logic must be initialized first!");
        ObjectDisposedException.ThrowIf(_disposed, typeof(SharedLogicCore));
    }
}
