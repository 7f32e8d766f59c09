using Corvane.Contracts;
using Corvane.Modules;

namespace Corvane;

/// <summary>Finds the profile that a client opens with its login request, or creates a new one.</summary>
/// <remarks>
/// The game logs in with the id of the device. The id mapper is the service that stores which profile belongs to it. A new device gets a new profile.
/// Logins with a social account are also possible, but the game doesn't use them. AuthorizationContext.Direct.cs contains logins that name a profile.
/// </remarks>
public sealed partial class AuthorizationContext : IAuthorizationContext
{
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
    /// <param name="mayCreate">Whether to create a profile for a new player. Otherwise, the result is null.</param>
    public Task<string?> GetProfileId(Status.AuthData auth, bool mayCreate)
    {
        if (NamesProfile(auth))
            return GetProfileDirectly(auth);

        // The device comes first, so its profile is opened even if the social account belongs to another one.
        List<GetProfileByTokenRequest> lookups = [new() { Type = AuthPlatform.Device, Token = auth.deviceId }];
        if (auth.Type != AuthPlatform.Device)
            lookups.Add(new() { Type = auth.Type, Token = auth.authId });
        return GetProfileByTokensAndLink(lookups, mayCreate);
    }

    /// <summary>Finds the profile of the first token that has one, and also links the tokens without a profile to it.</summary>
    /// <param name="lookups">The tokens of the login: the device and, if there is one, the social account.</param>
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
