/*
 * Checks the state that a profile keeps between requests: its clock, name, avatar, settings,
 * experiment groups and the marks for new things. Most tests create a player, play requests, and
 * read the server's module afterwards. Tests of persistence create a second player from the stored
 * profile of the first, so they see only what was really saved. The tests of the clock and of the
 * migration call the module directly.
 */
using Corvane.Modules;
using MongoDB.Bson;

namespace Corvane.Tests;

public class PlayerStateTests
{
    /// <summary>
    /// The claimed time may be up to 35 seconds ahead of the clock: 1035 is accepted, but 1036
    /// falls back to 1000. With a profile time of 0, the clock counts even if the claimed time is
    /// close.
    /// </summary>
    [Theory]
    [InlineData(1000, 1034, 1000, 1034)]
    [InlineData(1000, 1035, 1000, 1035)]
    [InlineData(1000, 1036, 1000, 1000)]
    [InlineData(1000, 999, 1000, 1000)]
    [InlineData(1000, 1010, 1020, 1000)] // The claimed time is before the profile's, so the clock counts, although that is earlier, too.
    [InlineData(1000, 1010, 0, 1000)]
    public void ClientTimeIsAcceptedOnlyWithinBounds(int clock, int claimed, int profile, int expected)
    {
        // The frozen time replaces the running clock, so the difference of nine days must not show
        // in the results.
        var status = new Status { frozenTime = new(clock), timeDiff = Duration.Days(9) };
        var current = new Timestamp(profile);

        status.ValidateTime(ref current, new(claimed));

        Assert.Equal(new Timestamp(expected), current);
    }

    [Fact]
    public async Task NicknameChangesButAMissingAvatarIsIgnored()
    {
        var player = await GamePlayer.Create();
        var start = GlobalConfigs.Instance.DefaultAvatar.itemId;
        Assert.Equal("Farmer", player.Server<Status>().nickname);
        // The default name is translated when the language changes.
        await player.Play(new Status.UpdateSettings { langISO = "Rus" });
        Assert.Equal("Фермер", player.Server<Status>().nickname);
        Assert.Equal(start, player.Server<Status>().avatarId);

        // No avatar has the id 77. The request isn't refused: the name changes, and only the
        // avatar stays as it was.
        await player.Play(new Status.UpdateNickname { nickname = "Ada", avatarId = (ItemId)77 });

        var status = player.Server<Status>();
        Assert.Equal(("Ada", start, false), (status.nickname, status.avatarId, status.showAvatar));
    }

    [Fact]
    public async Task SettingsAndTheChosenAvatarSurviveARestart()
    {
        var player = await GamePlayer.Create();
        // The default avatar would prove nothing, because a new profile has it anyway.
        var avatar = GameData.All<AvatarData>().First(avatar => avatar != GlobalConfigs.Instance.DefaultAvatar);
        await player.Give(ItemStack.Avatar(avatar));
        await player.Play(new Status.UpdateNickname { avatarId = avatar.itemId, showAvatar = true });
        await player.Play(new Status.UpdateSoundSettings { musicOff = true });
        await player.Play(new Status.UpdateCashConfirmSettings { cashSpendConfirm = true });
        var status = (await GamePlayer.Create(player.Stored)).Server<Status>();
        // One sound setting is on and the other off, so the check would notice if the two were
        // mixed up.
        Assert.Equal((avatar.itemId, true, true, false, true), (status.avatarId, status.showAvatar, status.musicOff, status.soundOff, status.cashSpendConfirm));
    }

    [Fact]
    public async Task ValidationOfModulesNeedsAListOfKnownOnes()
    {
        var player = await GamePlayer.Create();

        // Both modules exist, so the request passes. A missing list and an unknown name are
        // refused below.
        await player.RunOnServer(new Status.ValidateModules { validateList = ["Payments", "RNG"] });

        Assert.Equal("Module list is empty", (await player.Refused(new Status.ValidateModules())).Message);
        await player.Refused(new Status.ValidateModules { validateList = ["Nothing"] });
    }

    [Fact]
    public async Task PlayersKeepOnlyGroupsOfRunningExperiments()
    {
        var player = await GamePlayer.Create();
        var experiments = player.Server<Experiments>();
        var given = Assert.Single(experiments.ids);
        Assert.Equal(TestContent.Experiment.itemId, given.ToItemId());

        // Takes the next group, and wraps around from 2 to 0, so it always differs from the given
        // one.
        var other = TestContent.Experiment.ToExperimentId((uint)(given.ToGroup() + 1) % 3);
        await player.Play(new Experiments.ChangeGroup { id = other });
        await player.Play(new Experiments.ChangeGroup { id = TestContent.EndedExperiment.ToExperimentId(0) });
        // With one group that counts, the hash is its id times 7. The group of the ended
        // experiment must not change it.
        Assert.Equal((ulong)other * 7, player.Server<Experiments>().CalculateHashCode());
        Assert.Equal("Invalid ExperimentId: 0", (await player.Refused(new Experiments.ChangeGroup())).Message);

        // Loading the stored profile leaves only the group of the running experiment.
        var later = await GamePlayer.Create(player.Stored);
        Assert.Equal([other], later.Server<Experiments>().ids);
    }

    [Fact]
    public async Task ExperimentGroupsOfOldProfilesAreConverted()
    {
        var player = await GamePlayer.Create();
        var stored = StoredProfile.Read(player.Stored);
        // Puts the old format in place of the module's data: a plain list of numbers under
        // "groups".
        stored["Experiments"] = new BsonDocument("groups", new BsonArray { 0x30001 }).ToBson();
        var module = Serialization.Deserialize<Experiments>(stored["Experiments"]!.ToByteBuffer())!;

        // Migrate gets the raw document as well, because the old numbers have to be read from
        // there. The number 0x30001 becomes group 1 in the lower 32 bits, below the experiment's
        // id 681328987 in the upper ones.
        module.Migrate(1, new RawBsonDocument(stored["Experiments"]));

        Assert.Equal([(ExperimentId)((681328987UL << 32) | 1)], module.ids);
    }

    [Fact]
    public async Task ShopOffersAvatarsAndDecorationsCountAsNewUntilTheyAreSeen()
    {
        var player = await GamePlayer.Create();
        // Looks for a page that has something unseen for this player, since a reset would show
        // nothing on any other.
        var page = ShopData.Instance.pages.First(page => player.Ask(() => Variables.InstanceReadonly.HasUnseenNotifies(page)));
        var avatar = GameData.All<AvatarData>().First();

        await player.Play(new Variables.ResetShopNotifications { pageId = page.itemId });
        Assert.False(player.Ask(() => Variables.InstanceReadonly.HasUnseenNotifies(page)));

        // The same avatar is given twice, but must be listed as new only once.
        await player.Give(ItemStack.Avatar(avatar), ItemStack.Avatar(avatar));
        Assert.Equal([avatar.itemId], player.Server<Variables>().newAvatars);
        await player.Play(new Variables.ViewNewAvatars());
        Assert.Empty(player.Server<Variables>().newAvatars);

        var sign = ContentFiles.Get<CityDecorationInstanceData>("loveCitySign").sceneId;
        // With the value true, the request adds the decoration to the unseen ones. Without a
        // value, as below, it removes it again.
        await player.Play(new PlayerCity.DecorUnseenRequest { sceneId = sign, value = true });
        Assert.Equal([sign], player.Server<PlayerCity>().unseenDecors);
        await player.Play(new PlayerCity.DecorUnseenRequest { sceneId = sign });
        Assert.Empty(player.Server<PlayerCity>().unseenDecors);
    }
}
