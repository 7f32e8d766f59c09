using System.Globalization;
using Corvane.Contracts;

namespace Corvane;

/// <summary>Extension methods for requests to the accounts service.</summary>
public static class IdMapperExtensions
{
    /// <summary>Creates a profile that can be opened with the given tokens, and returns its id.</summary>
    public static async Task<string?> CreateProfile(this IIdMapperService mapper, List<TokenInfo> tokens) =>
        (await mapper.CreateProfile(new CreateProfileRequest { ProfileId = UniqueId.NewHash(), Tokens = tokens })).ProfileId;

    /// <summary>Returns the id of an existing profile, or null if the profile doesn't exist.</summary>
    /// <param name="mapper">The accounts service.</param>
    /// <param name="profileId">The profile's id or, if <paramref name="innerId"/> is true, the player's number or short id.</param>
    /// <param name="innerId">Whether <paramref name="profileId"/> is the player's number or short id.</param>
    public static async Task<string?> GetProfileId(this IIdMapperService mapper, string profileId, bool innerId)
    {
        if (innerId && InnerIdConverter.IsConverted(profileId))
            profileId = InnerIdConverter.FromString(profileId).ToString(CultureInfo.InvariantCulture);
        return (await mapper.GetProfileByProfileId(new() { ProfileId = profileId, InnerId = innerId })).ProfileId;
    }

    /// <summary>Returns the id of the profile that can be opened with the token, or null if there is none.</summary>
    public static async Task<string?> GetProfileId(this IIdMapperService mapper, string token, AuthPlatform type)
    {
        var found = await mapper.GetProfileByToken(new() { Token = token, Type = type });
        return found.FirstOrDefault(profile => !string.IsNullOrEmpty(profile.ProfileId))?.ProfileId;
    }

    public static async Task<List<TokenInfo>> GetTokens(this IIdMapperService mapper, string profileId) =>
        (await mapper.GetProfileByProfileId(new() { ProfileId = profileId, WithTokens = true })).Tokens ?? [];

    public static async Task<List<TokenInfo>> LinkTokens(this IIdMapperService mapper, string profileId, List<TokenInfo> tokens) =>
        (await mapper.ProfileLink(new() { ProfileId = profileId, Tokens = tokens })).Tokens ?? [];

    public static Task<List<TokenInfo>> LinkToken(this IIdMapperService mapper, string profileId, string token, AuthPlatform type) =>
        mapper.LinkTokens(profileId, [new() { Type = type, Token = token }]);

    public static async Task<List<TokenInfo>> UnlinkTokens(this IIdMapperService mapper, string profileId, List<TokenInfo> tokens) =>
        (await mapper.ProfileUnlink(new() { ProfileId = profileId, Tokens = tokens })).Tokens ?? [];

    public static Task<List<TokenInfo>> UnlinkToken(this IIdMapperService mapper, string profileId, string token, AuthPlatform type) =>
        mapper.UnlinkTokens(profileId, [new() { Type = type, Token = token }]);
}
