using Corvane.Contracts;
using Corvane.Modules;

namespace Corvane;

/// <summary>The accounts that open the current profile, while one request changes them.</summary>
/// <param name="status">The player.</param>
/// <param name="type">The kind of account that the request is about, for analytics.</param>
sealed class LinkedAccounts(Status status, AuthPlatform type)
{
    public IIdMapperService Mapper { get; } = SharedLogicCore.Instance!.ServiceLocator!.Resolve<IIdMapperService>();

    public string ProfileId { get; } = Profile.current!.id!;

    public Task<List<TokenInfo>> GetTokens() => Mapper.GetTokens(ProfileId);

    /// <summary>Takes tokens off the profile and makes sure that they are gone.</summary>
    public async Task Drop(List<TokenInfo> tokens)
    {
        if (tokens.Count == 0)
            return;
        await Mapper.UnlinkTokens(ProfileId, tokens);
        var left = await GetTokens();
        foreach (var token in tokens)
            if (left.Exists(linked => linked.Type == token.Type && linked.Token == token.Token))
                RequestBase.Fail($"failed to unlink {token.Type} {Secrets.Mask(token.Token)} token");
    }

    /// <summary>Puts a new account in place of the old ones. If that fails, the old ones open the profile again.</summary>
    public async Task Replace(List<TokenInfo> old, TokenInfo token, bool conflict)
    {
        await Drop(old);
        try
        {
            await Link(ProfileId, [token], conflict);
        }
        catch when (old.Count > 0)
        {
            await Mapper.LinkTokens(ProfileId, old);
            throw;
        }
    }

    /// <summary>Makes an account of another profile open this one.</summary>
    public async Task TakeFrom(string owner, TokenInfo token)
    {
        var tokens = await GetTokens();
        await Replace(tokens.FindAll(linked => linked.Type == token.Type), token, conflict: true);
        await Unlink(owner, [token]);
    }

    /// <summary>
    /// Makes the device and the accounts of this profile open the other one. An account of the kind by which the player
    /// chose it stays: the other profile has its own, and this is the way back.
    /// </summary>
    public async Task MoveTo(string owner)
    {
        var moving = (await GetTokens()).FindAll(token => token.Type != type);
        var replaced = (await Mapper.GetTokens(owner)).FindAll(token =>
            token.Type != AuthPlatform.Device && moving.Exists(moved => moved.Type == token.Type));
        if (replaced.Count > 0)
            await Mapper.UnlinkTokens(owner, replaced);
        await Link(owner, moving, conflict: true);
        await Unlink(ProfileId, moving);
    }

    public async Task Unlink(string profileId, List<TokenInfo> tokens)
    {
        await Mapper.UnlinkTokens(profileId, tokens);
        AnalyticsEvent.UnlinkProfile(type, profileId, status.innerId, await Mapper.GetTokens(profileId)).ServerTrack();
    }

    async Task Link(string profileId, List<TokenInfo> tokens, bool conflict)
    {
        await Mapper.LinkTokens(profileId, tokens);
        AnalyticsEvent.LinkProfile(type, profileId, status.innerId, conflict, await Mapper.GetTokens(profileId)).ServerTrack();
    }
}
