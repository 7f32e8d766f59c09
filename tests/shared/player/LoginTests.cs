/*
 * Checks which profile a login opens and what it records there. The constructor installs
 * TestAccounts as the account service, and the tests link devices and social accounts to profiles
 * in it. Authorize takes only the first step of a login, the search for the profile's id, while
 * the last test runs whole logins on a player.
 */
using Corvane.Contracts;
using Corvane.Modules;

namespace Corvane.Tests;

public class LoginTests
{
    readonly TestAccounts _accounts = new();

    public LoginTests() => TestServices.Use(_accounts.Service);

    [Fact]
    public async Task NewDeviceGetsAProfileAndFindsItAgain()
    {
        string? created = await Authorize(Status.AuthData.Device("phone"));

        Assert.NotNull(created);
        Assert.Equal(["Device:phone"], _accounts.TokensOf(created));
        Assert.Equal(created, await Authorize(Status.AuthData.Device("phone")));
    }

    /// <summary>
    /// In the first two cases, only one of the two is known, and it decides the profile. In the
    /// third, the device belongs to "old" and the account to "other", and the device wins.
    /// </summary>
    [Theory]
    [InlineData("old", null, "old")]
    [InlineData(null, "old", "old")]
    [InlineData("old", "other", "old")]
    public async Task DeviceAndSocialAccountOpenOneProfile(string? ofDevice, string? ofAccount, string expected)
    {
        if (ofDevice != null)
            _accounts.Link(ofDevice, AuthPlatform.Device, "phone");
        if (ofAccount != null)
            _accounts.Link(ofAccount, AuthPlatform.Facebook, "friend");

        string? profile = await Authorize(new() { deviceId = "phone", authType = (int)AuthPlatform.Facebook, authId = "friend" });

        Assert.Equal(expected, profile);
        // The login links both the device and the account to this profile, unless the account already belongs to another one.
        int linked = ofDevice != null && ofAccount != null ? 1 : 2;
        Assert.Equal(linked, _accounts.TokensOf(expected).Length);
    }

    [Fact]
    public async Task LoginGoesOnWhenAnAccountCannotBeLinked()
    {
        _accounts.Link("old", AuthPlatform.Device, "phone");
        // This must come after the link above, which the test itself needs. The device still leads
        // to "old", so a failure to link the new account doesn't stop the login.
        _accounts.Broken = true;

        Assert.Equal("old", await Authorize(new() { deviceId = "phone", authType = (int)AuthPlatform.Facebook, authId = "friend" }));
    }

    /// <summary>
    /// With these types, authId would be the id of a profile itself. Anyone who knows the id could
    /// then open the profile, so the login must fail even though "victim" exists.
    /// </summary>
    [Theory]
    [InlineData(AuthPlatform.Account)]
    [InlineData((AuthPlatform)0)]
    public async Task LoginWithAProfileIdIsRefused(AuthPlatform type)
    {
        _accounts.Link("victim", AuthPlatform.Device, "phone");

        var refused = await Assert.ThrowsAsync<SharedLogicException>(
            () => Authorize(new() { deviceId = "evil", authType = (int)type, authId = "victim", signature = "" }));

        Assert.Equal(ErrorType.NotAuthenticated, refused.errorType);
        Assert.Equal("Direct auth not allowed for victim", refused.Message);
    }

    [Fact]
    public async Task FirstLoginRecordsTheInstallationAndLaterOnesKeepIt()
    {
        _accounts.Link("player", AuthPlatform.Device, "phone");
        _accounts.Link("player", AuthPlatform.Gamecenter, "apple");
        var player = await GamePlayer.Create();

        var first = new Status.AuthRequest { auth = Status.AuthData.Device("phone"), langISO = "Rus", cheater = true, platform = "Desktop", sessionId = "s" };
        await player.LogIn(first);
        var installed = player.Server<Status>().installTime;
        player.Wait(Duration.Days(3));
        // This login differs from the first in its language and leaves out the cheater flag. The
        // checks below expect "Rus" and true, so the first login's values must stay, and only
        // lastAuth may move on by the three days.
        await player.LogIn(new Status.AuthRequest { auth = Status.AuthData.Device("phone"), langISO = "Eng" });

        var answer = first.GetResult();
        Assert.Equal((7, "s", "1.0"), (answer.playerIndex, answer.sessionId, answer.serverVersion));
        // The player has two links, but the answer lists only the social one, not the device.
        Assert.Equal((SocialType.AppleId, "apple"), answer.socials!.Select(social => (social.type, social.token)).Single());
        var status = player.Server<Status>();
        Assert.Equal((installed, "Rus", true), (status.installTime, status.langISO, status.cheater));
        Assert.Equal(installed + Duration.Days(3), status.lastAuth);
    }

    /// <summary>
    /// Sends the login through the server's authorization as a serialized message, as a client
    /// would, and returns the id of the profile that it found or created.
    /// </summary>
    async Task<string?> Authorize(Status.AuthData auth)
    {
        using var context = await SharedLogicCore.Instance!.GetAuthorizationContext();
        byte[] request = Serialization.Serialize(new Status.AuthRequest { auth = auth }).ToByteArray();
        return (await context.GetAuthorizationData(new SharedMessage { Data = request })).PlayerId;
    }
}
