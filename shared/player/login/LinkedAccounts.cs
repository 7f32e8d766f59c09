using Corvane.Contracts;
using Corvane.Modules;

namespace Corvane;

/// <summary>Links accounts to the current profile and unlinks them. Created for each request that changes them.</summary>
/// <remarks>A token identifies an account or a device. Linking a social account replaces the profile's others of the same type.</remarks>
/// <param name="status">The status module of the current profile. Only used for analytics.</param>
/// <param name="type">The type of account that the request is about. Analytics events contain it even if tokens of other types are linked as well.</param>
sealed class LinkedAccounts(Status status, AuthPlatform type)
{
    /// <summary>The service that knows which tokens open which profile.</summary>
    public IIdMapperService Mapper { get; } = SharedLogicCore.Instance!.ServiceLocator!.Resolve<IIdMapperService>();

    public string ProfileId { get; } = Profile.current!.id!;

    public AuthPlatform Type => type;

    public Task<List<TokenInfo>> GetTokens() => Mapper.GetTokens(ProfileId);

    /// <summary>Returns the id of the profile that an account of the request's type opens, or null if there is none.</summary>
    public Task<string?> FindOwner(string token) => Mapper.GetProfileId(token, type);

    /// <summary>Links an account that opens another profile to this one instead. Replaces this profile's accounts of the same type.</summary>
    /// <param name="otherProfile">The id of the other profile.</param>
    /// <param name="account">The account.</param>
    public async Task TakeFrom(string otherProfile, TokenInfo account)
    {
        var tokens = await GetTokens();
        await Replace(tokens.FindAll(token => token.Type == account.Type), account, conflict: true);
        // Last, so that the account always opens a profile, even if the game ends in between
        await UnlinkAndReport(otherProfile, [account]);
    }

    /// <summary>Replaces accounts of this profile with a new one. If linking the new one fails, the old ones are linked again.</summary>
    /// <param name="old">The accounts to replace, which have the same type as the new one.</param>
    /// <param name="account">The new account.</param>
    /// <param name="conflict">Whether the new account already opened another profile. Only reported to analytics.</param>
    public async Task Replace(List<TokenInfo> old, TokenInfo account, bool conflict)
    {
        // If the game ends after this, the player has lost only accounts that were to be replaced anyway. This device still opens the profile.
        await UnlinkOrFail(old);
        try
        {
            await LinkAndReport(ProfileId, [account], conflict);
        }
        catch when (old.Count > 0)
        {
            await Mapper.LinkTokens(ProfileId, old);
            throw;
        }
    }

    /// <summary>Unlinks tokens from this profile. Fails the current request if one of them is still linked afterwards.</summary>
    public async Task UnlinkOrFail(List<TokenInfo> tokens)
    {
        if (tokens.Count == 0)
            return;
        await Mapper.UnlinkTokens(ProfileId, tokens);
        var left = await GetTokens();
        if (tokens.Find(token => left.Exists(token.IsSameAs)) is { } failed)
            RequestBase.Fail($"failed to unlink {failed.Type} {Secrets.Mask(failed.Token)} token");
    }

    /// <summary>Unlinks tokens from any profile and reports this to analytics. Unlike <see cref="UnlinkOrFail"/>, doesn't check the result.</summary>
    public async Task UnlinkAndReport(string profileId, List<TokenInfo> tokens)
    {
        await Mapper.UnlinkTokens(profileId, tokens);
        var left = await Mapper.GetTokens(profileId);
        AnalyticsEvent.UnlinkProfile(type, profileId, status.innerId, left).ServerTrack();
    }

    /// <summary>Links tokens to any profile and reports this to analytics.</summary>
    public async Task LinkAndReport(string profileId, List<TokenInfo> tokens, bool conflict)
    {
        await Mapper.LinkTokens(profileId, tokens);
        var linked = await Mapper.GetTokens(profileId);
        AnalyticsEvent.LinkProfile(type, profileId, status.innerId, conflict, linked).ServerTrack();
    }
}
