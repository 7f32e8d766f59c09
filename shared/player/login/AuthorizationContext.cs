using Corvane.Contracts;
using Corvane.Modules;

namespace Corvane;

/// <summary>Finds the profile that a client opens with its login request, or creates a new one.</summary>
/// <remarks>
/// Players log in with their device. The server also accepts a social account, but the game doesn't log in with one. Both are tokens, for which the id
/// mapper stores the profile. The support team's logins name a profile directly. They aren't in use yet: see <see cref="GetProfileDirectly"/>.
/// </remarks>
public sealed class AuthorizationContext : IAuthorizationContext
{
    /// <summary>The type of a login that sets none. Such a login contains the id of a profile, which is used without a look-up.</summary>
    const AuthPlatform NoType = 0;

    readonly IIdMapperService _mapper;
    volatile bool _disposed;

    /// <param name="_idMapper">The service that knows the profile of each token. The underscore stays, because exceptions contain this name.</param>
    public AuthorizationContext(IIdMapperService _idMapper)
    {
        ArgumentNullException.ThrowIfNull(_idMapper);
        _mapper = _idMapper;
    }

    public async Task<AuthorizationData> GetAuthorizationData(SharedMessage message, CancellationToken cancellation = default)
    {
        ObjectDisposedException.ThrowIf(_disposed, this);
        var request = Serialization.Deserialize<Status.AuthRequest>(message.Data!.ToByteBuffer())!;
        return new AuthorizationData { PlayerId = await GetProfileId(request.auth, mayCreate: true) };
    }

    /// <summary>Not supported. The game's server never calls this.</summary>
    public Task<SharedLogicExtraInfo> GetSharedLogicExtraInfo(CancellationToken cancellation = default) =>
        throw new NotImplementedException();

    public void Dispose() => _disposed = true;

    /// <summary>Returns the id of the profile that belongs to a login.</summary>
    /// <param name="auth">The data of the login.</param>
    /// <param name="mayCreate">Whether to create a profile for a device or social network without one. Otherwise, the result is null.</param>
    public Task<string?> GetProfileId(Status.AuthData auth, bool mayCreate)
    {
        if (auth.Type is AuthPlatform.Account or NoType)
            return GetProfileDirectly(auth);

        List<GetProfileByTokenRequest> lookups = [new() { Type = AuthPlatform.Device, Token = auth.deviceId }];
        if (auth.Type != AuthPlatform.Device)
            lookups.Add(new() { Type = auth.Type, Token = auth.authId });
        return GetProfileByTokensAndLink(lookups, mayCreate);
    }

    /// <summary>Returns the id of the profile that a login of the support team names. Requires a valid signature of the device's id.</summary>
    /// <remarks>At the moment, this refuses every login, because <see cref="CryptoUtils.VerifyData(string, string)"/> accepts no signature yet.</remarks>
    async Task<string?> GetProfileDirectly(Status.AuthData auth)
    {
        if (!CryptoUtils.VerifyData(auth.deviceId ?? "", auth.signature))
            throw new SharedLogicException(ErrorType.NotAuthenticated, $"Direct auth not allowed for {auth.authId}");
        if (auth.Type == NoType)
            return auth.authId;

        string? profileId = await _mapper.GetProfileId(auth.authId!, auth.innerId);
        if (string.IsNullOrEmpty(profileId))
            throw new SharedLogicException(ErrorType.AccountInvalid, $"Profile {auth.authId} not found");
        await LinkDevice(profileId, auth.deviceId!);
        return profileId;
    }

    /// <summary>Links a device to a profile. Refuses the login if the device already belongs to another one.</summary>
    async Task LinkDevice(string profileId, string deviceId)
    {
        string? owner = await _mapper.GetProfileId(deviceId, AuthPlatform.Device);
        if (owner == null)
            await _mapper.LinkToken(profileId, deviceId, AuthPlatform.Device);
        else if (owner != profileId)
            throw new SharedLogicException(ErrorType.AccountInvalid, $"DeviceId {Secrets.Mask(deviceId)} linked to other profile");
    }

    /// <summary>Finds the profile of the first token that has one, and also links the tokens without a profile to it.</summary>
    /// <returns>The profile's id. If no token has a profile, the id of a new profile, or null if <paramref name="mayCreate"/> is false.</returns>
    async Task<string?> GetProfileByTokensAndLink(List<GetProfileByTokenRequest> lookups, bool mayCreate)
    {
        var found = await _mapper.GetProfilesByToken(new GetProfilesByTokensRequest { Tokens = lookups });
        string? profileId = found.FirstOrDefault(profile => profile.ProfileId != null)?.ProfileId;
        List<TokenInfo> unlinked = [.. found
            .Where(profile => profile.ProfileId == null)
            .Select(profile => new TokenInfo { Type = profile.Type, Token = profile.Token })];

        if (profileId == null)
            return mayCreate ? await _mapper.CreateProfile(unlinked) : null;
        if (unlinked.Count > 0)
            await TryLink(profileId, unlinked);
        return profileId;
    }

    /// <summary>Links the tokens to the profile. Errors are only logged, so that the player can still log in.</summary>
    async Task TryLink(string profileId, List<TokenInfo> tokens)
    {
        try
        {
            await _mapper.LinkTokens(profileId, tokens);
        }
        catch (Exception exception)
        {
            Logger.Current.LogError("Link request failed: " + exception.Message);
        }
    }
}
