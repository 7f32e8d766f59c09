/*
 * Calls the account, profile and scheduler services directly, without a server or a client. The
 * account tests simulate a restart with a second IdMapperStub on the same folder, which knows only
 * what the first one has saved in id.mapper. To provoke failures, files are damaged or a folder is
 * put where a file should be written. The remaining tests resolve services by their interface from
 * a ServiceLocatorStub.
 */
using Corvane.Contracts;

namespace Corvane.Tests;

/// <summary>Checks the services with which the built-in server replaces those of a backend, and their files.</summary>
public sealed class LocalServicesTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("services").FullName;

    [Fact]
    public async Task AccountsSurviveARestart()
    {
        IIdMapperService accounts = new IdMapperStub(_folder);
        var phone = new TokenInfo { Type = AuthPlatform.Device, Token = "phone" };
        Assert.Equal(160, (await accounts.CreateProfile(new() { ProfileId = "ab", Tokens = [phone] })).InnerId);
        // The phone is already linked to this account. It must not be listed twice, as the check
        // of the token types shows.
        await accounts.LinkTokens("ab", [phone, new() { Type = AuthPlatform.Facebook, Token = "phone-Facebook" }]);
        // The account is still expected to list a Device token after this call, so unlinking the
        // phone must not leave the farm without its device.
        await accounts.UnlinkTokens("ab", [phone]);
        await accounts.CreateProfile([]);

        accounts = new IdMapperStub(_folder);

        // With InnerId set, ProfileId carries the inner number as text, so "160" must lead to the
        // account "ab".
        var found = await accounts.GetProfileByProfileId(new() { ProfileId = "160", InnerId = true });
        Assert.Equal("ab", found.ProfileId);
        Assert.Equal([AuthPlatform.Device, AuthPlatform.Facebook], found.Tokens!.Select(token => token.Type));
        Assert.Equal("ab", await accounts.GetProfileId("phone-Facebook", AuthPlatform.Facebook));
        // An unknown token gives one entry without a profile ID that repeats the token, not an
        // empty list.
        var unknown = Assert.Single(await accounts.GetProfileByToken(new() { Token = "tablet", Type = AuthPlatform.Device }));
        Assert.Equal((null, "tablet"), (unknown.ProfileId, unknown.Token));
    }

    [Fact]
    public async Task DeviceWithoutAFarmGetsTheOneThatWasSavedLast()
    {
        var accounts = new IdMapperStub(_folder);
        for (int i = 0; i < 3; i++)
        {
            await accounts.CreateProfile(new() { ProfileId = $"farm{i}", Tokens = [new() { Type = AuthPlatform.Device, Token = $"device{i}" }] });
            ProfileFile.CreateNew(_folder, $"farm{i}");
            // The files get the days 1, 9 and 3, so the latest farm, farm1, is neither the first
            // nor the last one created.
            File.SetLastWriteTimeUtc(new ProfileFile(_folder, $"farm{i}").Path, new DateTime(2026, 1, i == 1 ? 9 : i + 1));
        }
        string[] devices = ["device0", "new"];
        foreach (string device in devices)
            accounts.LinkToLatestProfile(device);
        // device0 already has a farm and keeps it. Only the new device is linked to farm1.
        Assert.Equal(["farm0", "farm1"], devices.SelectMany(accounts.GetProfileIds));
    }

    [Fact]
    public async Task AccountThatCannotBeSavedIsNotCreated()
    {
        IIdMapperService accounts = new IdMapperStub(_folder);
        await accounts.CreateProfile([new() { Type = AuthPlatform.Device, Token = "old" }]);
        string blocked = Path.Combine(_folder, "id.mapper.new");
        Directory.CreateDirectory(blocked);

        await Assert.ThrowsAnyAsync<Exception>(() => accounts.CreateProfile([new() { Type = AuthPlatform.Device, Token = "new" }]));

        // The same instance is asked, so the failed account must be gone from memory too, not just
        // missing in the file.
        Assert.Null(await accounts.GetProfileId("new", AuthPlatform.Device));
        // The incomplete file that an interrupted save has left mustn't prevent the next save.
        Directory.Delete(blocked);
        File.WriteAllBytes(blocked, [1, 2, 3]);
        accounts = new IdMapperStub(_folder);
        Assert.NotNull(await accounts.GetProfileId("old", AuthPlatform.Device));
        Assert.NotNull(await accounts.CreateProfile([new() { Type = AuthPlatform.Device, Token = "new" }]));
        // If the file is damaged, the service reads its backup copy.
        File.WriteAllBytes(Path.Combine(_folder, "id.mapper"), [1, 2, 3]);
        // The account "new" came with the very last save, so the backup must hold the latest state
        // and not the one before it.
        Assert.NotNull(await new IdMapperStub(_folder).GetProfileId("new", AuthPlatform.Device));
    }

    /// <summary>
    /// The rule is stricter than a check for parent folders: a backslash is refused on all systems,
    /// and so is a dot within a name. Reading a profile, creating an event and deleting one must
    /// all apply it, with exactly an ArgumentException.
    /// </summary>
    [Theory]
    [InlineData("../other")]
    [InlineData("/etc/passwd")]
    [InlineData("a\\b")]
    [InlineData("..")]
    [InlineData("a.b")]
    [InlineData("")]
    public async Task IdsThatPointOutsideTheFolderAreRefused(string id)
    {
        var services = new ServiceLocatorStub(_folder, _folder);
        await Assert.ThrowsAsync<ArgumentException>(() => services.Resolve<IPlayerProfileReadonlyRepository>().GetPlayerContext(id, null));
        await Assert.ThrowsAsync<ArgumentException>(() => services.Resolve<ITLEScheduler>().CreateTLE(new() { Id = id }));
        await Assert.ThrowsAsync<ArgumentException>(() => services.Resolve<ITLEScheduler>().DeleteTLE(id));
    }

    [Fact]
    public async Task OtherPlayersAreReadFromTheirFiles()
    {
        var services = new ServiceLocatorStub(_folder, _folder);
        services.SetGameContext(SharedLogicCore.Instance!);
        var profiles = services.Resolve<IPlayerProfileReadonlyRepository>();
        // A player without a file is reported as null, not as an error.
        Assert.Null(await profiles.GetPlayerContext("other", null));

        // The ID inside the file differs from the file name on purpose. The name decides, so a
        // copied profile belongs to the player whose name its file has.
        new ProfileFile(_folder, "other").Write(new() { Id = "copied from elsewhere", Data = new() });

        Assert.Equal("other", await (await profiles.GetPlayerContext("other", null))!.GetId());
    }

    [Fact]
    public void GivenServicesReplaceBuiltInOnes()
    {
        var billing = FakeService.For<IBillingService>(this);
        var services = new ServiceLocatorStub(_folder, _folder, (typeof(IBillingService), billing));

        Assert.Same(billing, services.Resolve<IBillingService>());
        // The reader and the writer must be one object, so that written data can be read back.
        Assert.Same(services.Resolve<ISlGlobalDataReader>(), services.Resolve<ISlGlobalDataWriter>());
        // A service that is neither given nor built in fails as soon as it is resolved, instead of
        // returning null.
        Assert.Throws<KeyNotFoundException>(services.Resolve<IStatisticService>);
    }

    public void Dispose() => Directory.Delete(_folder, recursive: true);
}
