using Corvane.Contracts;

namespace Corvane;

/// <summary>Moves the device and the accounts of the current profile to another profile, which the player has chosen to keep.</summary>
/// <remarks>
/// The player has found the other profile by linking an account that opens it. That account isn't moved, and neither is this profile's own account of the
/// same type. If a step fails or the game ends in between, this profile still has its accounts, and the other one at least the account that was found.
/// </remarks>
/// <param name="accounts">The accounts of the current profile.</param>
/// <param name="keptProfile">The id of the other profile.</param>
sealed class AccountMove(LinkedAccounts accounts, string keptProfile)
{
    public async Task Run()
    {
        var tokens = await accounts.GetTokens();
        var moving = tokens.FindAll(token => token.Type != accounts.Type);
        await MakeRoom(moving);
        await UnlinkElsewhere(moving);
        await accounts.LinkAndReport(keptProfile, moving, conflict: true);
        // Last, so that this device always opens a profile
        await accounts.UnlinkAndReport(accounts.ProfileId, moving);
    }

    /// <summary>Unlinks the kept profile's social accounts that have the same type as one of the new tokens.</summary>
    async Task MakeRoom(List<TokenInfo> newTokens)
    {
        var tokens = await accounts.Mapper.GetTokens(keptProfile);
        var replaced = tokens.FindAll(token => token.Type != AuthPlatform.Device && newTokens.Exists(added => added.Type == token.Type));
        if (replaced.Count > 0)
            await accounts.Mapper.UnlinkTokens(keptProfile, replaced);
    }

    /// <summary>Unlinks tokens from all profiles except the current and the kept one.</summary>
    /// <remarks>An earlier move that was interrupted can have left the tokens linked to a further profile, which the next login could open.</remarks>
    async Task UnlinkElsewhere(List<TokenInfo> tokens)
    {
        var links = await accounts.Mapper.GetProfilesByToken(new GetProfilesByTokensRequest
        {
            Tokens = tokens.ConvertAll(token => new GetProfileByTokenRequest { Type = token.Type, Token = token.Token })
        });
        foreach (string? profileId in links.Select(link => link.ProfileId).Distinct())
        {
            if (string.IsNullOrEmpty(profileId) || profileId == accounts.ProfileId || profileId == keptProfile)
                continue;
            var linked = await accounts.Mapper.GetTokens(profileId);
            await accounts.Mapper.UnlinkTokens(profileId, linked.FindAll(token => tokens.Exists(token.IsSameAs)));
        }
    }
}
