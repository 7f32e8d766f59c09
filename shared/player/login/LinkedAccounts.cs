using Corvane.Contracts;
using Corvane.Modules;

namespace Corvane;

/// <summary>Links and unlinks the accounts that can open the current profile. Created for each request that changes them.</summary>
/// <remarks>
/// A token identifies an account or a device. A profile has at most one social account of each type. An account that is being moved can be linked to
/// several profiles for a moment. If the game ends then, the player has lost no account.
/// </remarks>
/// <param name="status">The status module of the current profile. Only used for analytics.</param>
/// <param name="type">The type of account that the request is about.</param>
sealed class LinkedAccounts(Status status, AuthPlatform type)
{
    /// <summary>The service that knows which tokens open which profile.</summary>
    readonly IIdMapperService _mapper = SharedLogicCore.Instance!.ServiceLocator!.Resolve<IIdMapperService>();

    public string ProfileId { get; } = Profile.current!.id!;

    public Task<List<TokenInfo>> GetTokens() => _mapper.GetTokens(ProfileId);

    /// <summary>Returns the id of the profile that an account of the request's type opens, or null if there is none.</summary>
    public Task<string?> FindOwner(string token) => _mapper.GetProfileId(token, type);

    /// <summary>Unlinks tokens from this profile. Fails the current request if one of them is still linked afterwards.</summary>
    public async Task UnlinkOrFail(List<TokenInfo> tokens)
    {
        if (tokens.Count == 0)
            return;
        await _mapper.UnlinkTokens(ProfileId, tokens);
        var left = await GetTokens();
        foreach (var token in tokens)
            if (Contains(left, token))
                RequestBase.Fail($"failed to unlink {token.Type} {Secrets.Mask(token.Token)} token");
    }

    /// <summary>Replaces old accounts of this profile with a new one. If linking the new one fails, the old ones are linked again.</summary>
    /// <param name="old">The accounts to replace.</param>
    /// <param name="token">The new account.</param>
    /// <param name="conflict">Whether the new account already opened another profile. Only reported to analytics.</param>
    public async Task Replace(List<TokenInfo> old, TokenInfo token, bool conflict)
    {
        await UnlinkOrFail(old);
        try
        {
            await LinkAndReport(ProfileId, [token], conflict);
        }
        catch when (old.Count > 0)
        {
            await _mapper.LinkTokens(ProfileId, old);
            throw;
        }
    }

    /// <summary>Links an account to this profile instead of the one that it opened before. Replaces this profile's accounts of the same type.</summary>
    /// <param name="previousOwner">The id of the profile that the account opened before.</param>
    /// <param name="token">The account.</param>
    public async Task TakeFrom(string previousOwner, TokenInfo token)
    {
        var tokens = await GetTokens();
        await Replace(tokens.FindAll(linked => linked.Type == token.Type), token, conflict: true);
        // Last, so that the account always opens a profile
        await UnlinkAndReport(previousOwner, [token]);
    }

    /// <summary>Moves the device and the accounts of this profile to the profile that the player has chosen to keep.</summary>
    /// <remarks>
    /// If this profile has an account of the type that the player is linking, that account isn't moved, because the other
    /// profile already has one. The player can still open this profile with it.
    /// </remarks>
    public async Task MoveTo(string keptProfile)
    {
        var ownTokens = await GetTokens();
        var moving = ownTokens.FindAll(token => token.Type != type);
        await MakeRoom(keptProfile, moving);
        await UnlinkElsewhere(moving, keptProfile);
        await LinkAndReport(keptProfile, moving, conflict: true);
        // Last, so that this device always opens a profile
        await UnlinkAndReport(ProfileId, moving);
    }

    /// <summary>Unlinks tokens from any profile and reports this to analytics. Unlike <see cref="UnlinkOrFail"/>, doesn't check the result.</summary>
    public async Task UnlinkAndReport(string profileId, List<TokenInfo> tokens)
    {
        await _mapper.UnlinkTokens(profileId, tokens);
        var left = await _mapper.GetTokens(profileId);
        AnalyticsEvent.UnlinkProfile(type, profileId, status.innerId, left).ServerTrack();
    }

    /// <summary>Unlinks the kept profile's social accounts that have the same type as one of the new tokens.</summary>
    async Task MakeRoom(string keptProfile, List<TokenInfo> newTokens)
    {
        var tokens = await _mapper.GetTokens(keptProfile);
        var replaced = tokens.FindAll(token => token.Type != AuthPlatform.Device && newTokens.Exists(added => added.Type == token.Type));
        if (replaced.Count > 0)
            await _mapper.UnlinkTokens(keptProfile, replaced);
    }

    /// <summary>Unlinks tokens from all profiles except this one and <paramref name="keptProfile"/>.</summary>
    /// <remarks>An earlier move that was interrupted can have left the tokens linked to a further profile, which the next login could open.</remarks>
    async Task UnlinkElsewhere(List<TokenInfo> tokens, string keptProfile)
    {
        var links = await _mapper.GetProfilesByToken(new GetProfilesByTokensRequest
        {
            Tokens = tokens.ConvertAll(token => new GetProfileByTokenRequest { Type = token.Type, Token = token.Token })
        });
        foreach (string? profileId in links.Select(link => link.ProfileId).Distinct())
        {
            if (string.IsNullOrEmpty(profileId) || profileId == ProfileId || profileId == keptProfile)
                continue;
            var linked = await _mapper.GetTokens(profileId);
            await _mapper.UnlinkTokens(profileId, linked.FindAll(token => Contains(tokens, token)));
        }
    }

    static bool Contains(List<TokenInfo> tokens, TokenInfo token) => tokens.Exists(other => other.Type == token.Type && other.Token == token.Token);

    async Task LinkAndReport(string profileId, List<TokenInfo> tokens, bool conflict)
    {
        await _mapper.LinkTokens(profileId, tokens);
        var linked = await _mapper.GetTokens(profileId);
        AnalyticsEvent.LinkProfile(type, profileId, status.innerId, conflict, linked).ServerTrack();
    }
}
