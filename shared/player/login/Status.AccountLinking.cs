using System.Diagnostics.CodeAnalysis;
using Corvane.Contracts;

namespace Corvane.Modules;

public sealed partial class Status
{
    /// <summary>Links a social account to the profile, unless the account already opens another profile.</summary>
    /// <remarks>The profile's other accounts of the same type are unlinked.</remarks>
    public sealed class LinkToken : AsyncRequest<LinkTokenResponse>
    {
        public AuthPlatform type;

        /// <summary>The account's id.</summary>
        public string? token;

        protected override async Task Process(Status status, LinkTokenResponse response)
        {
            CheckToken(token, type);
            var account = new TokenInfo { Type = type, Token = token };
            var accounts = new LinkedAccounts(status, type);
            var linked = await accounts.GetTokens();
            var othersOfType = linked.FindAll(other => other.Type == type && other.Token != token);
            bool isAlreadyLinked = linked.Exists(account.IsSameAs);
            if (isAlreadyLinked)
            {
                // There can be others, because a login links an unknown account to the device's profile, whatever accounts that already has.
                await accounts.UnlinkOrFail(othersOfType);
                return;
            }

            string? otherProfile = await accounts.FindOwner(token);
            if (otherProfile == null)
                await accounts.Replace(othersOfType, account, conflict: false);
            else
                response.profileInfo = await ReadProfile(otherProfile);
        }

        /// <summary>Returns what the player needs to know to choose between the profiles. Empty if the other profile no longer exists.</summary>
        static async Task<ProfileInfo?> ReadProfile(string profileId)
        {
            var core = SharedLogicCore.Instance!;
            var profiles = core.ServiceLocator!.Resolve<IPlayerProfileReadonlyRepository>();
            using var context = await profiles.GetPlayerContext(profileId, core.PackageVersion);
            return context == null ? new ProfileInfo() : await context.Handle(new ReadProfileInfo());
        }
    }

    public sealed class LinkTokenResponse : Response
    {
        /// <summary>The other profile to which the account is already linked, or null if the account is now linked to the current profile.</summary>
        public ProfileInfo? profileInfo;
    }

    /// <summary>Links a social account that already opens another profile. The player has chosen which of the two profiles to keep.</summary>
    public sealed class LinkTokenToSelected : AsyncRequest
    {
        public AuthPlatform type;
        public string? token;

        /// <summary>Whether the player keeps the current profile instead of the other one.</summary>
        public bool current;

        protected override async Task Process(Status status)
        {
            CheckToken(token, type);
            var accounts = new LinkedAccounts(status, type);
            string? owner = await accounts.FindOwner(token);
            if (owner == null)
                Fail($"Token {type} - {Secrets.Mask(token)} not linked to any profile");
            if (owner == accounts.ProfileId)
                Fail($"Token {type} - {Secrets.Mask(token)} already linked to current");

            bool keepsThisProfile = current;
            if (keepsThisProfile)
                await accounts.TakeFrom(owner, new TokenInfo { Type = type, Token = token });
            else
                await new AccountMove(accounts, owner).Run();
        }
    }

    /// <summary>Unlinks a social account from the profile. The player can still open the profile on this device.</summary>
    public sealed class UnlinkToken : AsyncRequest
    {
        public AuthPlatform type;
        public string? token;

        protected override Task Process(Status status)
        {
            CheckToken(token, type);
            var accounts = new LinkedAccounts(status, type);
            return accounts.UnlinkAndReport(accounts.ProfileId, [new TokenInfo { Type = type, Token = token }]);
        }
    }

    static void CheckToken([NotNull] string? token, AuthPlatform type)
    {
        if (string.IsNullOrEmpty(token))
            RequestBase.Fail($"Empty {type} token");
    }
}
