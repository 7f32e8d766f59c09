/*
 * Sends link requests to the server logic and compares the accounts that each profile has
 * afterwards. TestAccounts stands in for the account service and holds the links, and
 * OtherProfiles supplies the profile that is shown when an account is already taken. Both must be
 * registered before a request runs, which the constructor does for each test. LinkToken links a
 * free account or shows the owner of a taken one; LinkTokenToSelected then carries out the
 * player's choice between the two profiles.
 */
using Corvane.Contracts;
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks which profile each account opens after the player has linked an account, even if the service fails.</summary>
public class AccountLinkingTests
{
    readonly TestAccounts _accounts = new();

    public AccountLinkingTests()
    {
        TestServices.Use(_accounts.Service);
        TestServices.Use(FakeService.For<IPlayerProfileReadonlyRepository>(new OtherProfiles()));
        // The tests start with two profiles: "player" has a phone and the Facebook account "old",
        // and "other" has a tablet, the Facebook account "taken" and a Gamecenter account.
        _accounts.Link("player", AuthPlatform.Device, "phone");
        _accounts.Link("player", AuthPlatform.Facebook, "old");
        _accounts.Link("other", AuthPlatform.Device, "tablet");
        _accounts.Link("other", AuthPlatform.Facebook, "taken");
        _accounts.Link("other", AuthPlatform.Gamecenter, "apple");
    }

    [Fact]
    public async Task FreeAccountReplacesTheOldOneOfItsType()
    {
        var player = await GamePlayer.Create();

        await player.RunOnServer(new Status.LinkToken { type = AuthPlatform.Facebook, token = "new" });

        // The new account takes the place of "old" because both are of the type Facebook, while
        // the device link stays.
        Assert.Equal(["Device:phone", "Facebook:new"], _accounts.TokensOf("player"));
    }

    [Fact]
    public async Task OldAccountStaysWhenTheNewOneCannotBeLinked()
    {
        var player = await GamePlayer.Create();
        _accounts.Broken = true;

        await player.Refused(new Status.LinkToken { type = AuthPlatform.Facebook, token = "new" });

        // If the old link were removed before the new one is stored, a failure in between would
        // leave the player without a Facebook account.
        Assert.Equal(["Device:phone", "Facebook:old"], _accounts.TokensOf("player"));
    }

    [Fact]
    public async Task AccountOfAnotherProfileIsShownAndNothingIsChanged()
    {
        var player = await GamePlayer.Create();
        // The request is kept in a variable because its result is read from the same object after
        // the run.
        var request = new Status.LinkToken { type = AuthPlatform.Facebook, token = "taken" };

        await player.RunOnServer(request);

        var shown = request.GetResult().profileInfo!;
        // These values are the ones that OtherProfiles gives its player. The request succeeds but
        // only reports them, so the links must be unchanged.
        Assert.Equal(("Bob", 3, 40, 5, OtherProfiles.LastLogin), (shown.nickname, shown.level, shown.money, shown.cash, shown.lastAuth));
        Assert.Equal(["Device:phone", "Facebook:old"], _accounts.TokensOf("player"));
    }

    [Fact]
    public async Task PlayerKeepsThisProfileAndTakesTheAccountOver()
    {
        var player = await GamePlayer.Create();

        // With current = true the account moves to this profile and replaces "old". The other
        // profile loses only this account and keeps its tablet and Gamecenter links.
        await player.RunOnServer(new Status.LinkTokenToSelected { type = AuthPlatform.Facebook, token = "taken", current = true });

        Assert.Equal(["Device:phone", "Facebook:taken"], _accounts.TokensOf("player"));
        Assert.Equal(["Device:tablet", "Gamecenter:apple"], _accounts.TokensOf("other"));
    }

    [Fact]
    public async Task PlayerMovesToTheOtherProfileWhichKeepsTheAccountThatWasChosen()
    {
        var player = await GamePlayer.Create();

        // Here current stays false, so the other profile wins and the phone moves to it. The phone
        // is added beside the tablet, as a profile can have several devices, and "old" stays with
        // the profile that the player leaves.
        await player.RunOnServer(new Status.LinkTokenToSelected { type = AuthPlatform.Facebook, token = "taken" });

        Assert.Equal(["Device:tablet", "Facebook:taken", "Gamecenter:apple", "Device:phone"], _accounts.TokensOf("other"));
        Assert.Equal(["Facebook:old"], _accounts.TokensOf("player"));
    }

    /// <summary>The game was killed during earlier moves, so the device was still linked to another profile, even twice. The next login could open it.</summary>
    [Fact]
    public async Task DeviceOpensOnlyTheProfileThatThePlayerHasChosenLast()
    {
        _accounts.Link("older", AuthPlatform.Device, "phone");
        // The repeated link is intended: removing just one of the two would leave the phone linked
        // to "older".
        _accounts.Link("older", AuthPlatform.Device, "phone");
        _accounts.Link("older", AuthPlatform.Device, "laptop");
        var player = await GamePlayer.Create();

        await player.RunOnServer(new Status.LinkTokenToSelected { type = AuthPlatform.Facebook, token = "taken" });

        // The laptop proves that only the links of this phone are removed, not all devices of the
        // older profile.
        Assert.Equal(["Device:laptop"], _accounts.TokensOf("older"));
        Assert.Contains("Device:phone", _accounts.TokensOf("other"));
    }

    [Fact]
    public async Task SenselessRequestsAreRefusedWithoutShowingTheToken()
    {
        var player = await GamePlayer.Create();
        (string message, RequestBase request)[] senseless =
        [
            ("Empty Facebook token", new Status.LinkToken { type = AuthPlatform.Facebook }),
            ("Empty Facebook token", new Status.UnlinkToken { type = AuthPlatform.Facebook, token = "" }),
            ($"Token Facebook - {Secrets.Mask("free")} not linked to any profile", new Status.LinkTokenToSelected { type = AuthPlatform.Facebook, token = "free" }),
            ($"Token Facebook - {Secrets.Mask("old")} already linked to current", new Status.LinkTokenToSelected { type = AuthPlatform.Facebook, token = "old" }),
        ];

        // A missing token and an empty one give the same message. The messages for "free" and
        // "old" contain the token only as Secrets.Mask returns it.
        foreach (var (message, request) in senseless)
            Assert.Equal(message, (await player.Refused(request)).Message);
    }

    /// <summary>
    /// Builds the profile behind the taken account by playing a real player up to known values,
    /// whichever profile id is asked for.
    /// </summary>
    sealed class OtherProfiles
    {
        public static readonly Timestamp LastLogin = Timestamp.FromDateTime(new(2030, 5, 1));

        public async Task<IPlayerReadonlyContext?> GetPlayerContext(string profileId, StringVersion? version)
        {
            var other = await GamePlayer.Create();
            await other.Play(new Status.UpdateNickname { nickname = "Bob" });
            await other.Play(new TestRequests.SetLevel { level = 3 });
            // The amounts depend on the current inventory, so exactly 40 money and 5 cash remain:
            // with 1000 money, 960 would be taken. A later step that changes either would break
            // the expected values.
            await other.Play(new TestRequests.Take { stacks = [ItemStack.Money(other.Inventory.money - 40), ItemStack.Cash(other.Inventory.cash - 5)] });
            // The clock must be moved before the login, because the login time is what the test
            // expects as lastAuth.
            other.MoveTo(LastLogin);
            await other.LogIn(new Status.AuthRequest { auth = Status.AuthData.Device("tablet") });
            return new ServerProfile(StoredProfile.Read(other.Stored));
        }
    }
}
