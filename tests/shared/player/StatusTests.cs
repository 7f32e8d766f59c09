using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the module <see cref="Status"/>: the profile's clock, the player's name and avatar, and the settings.</summary>
public class StatusTests
{
    /// <summary>
    /// Each request contains the time on the client's clock. The server accepts it if it isn't earlier than the profile's time, and at most 35 seconds
    /// ahead of the server's clock.
    /// </summary>
    /// <param name="clock">The server's clock. It has been stopped, so <see cref="Status.timeDiff"/> has no effect.</param>
    /// <param name="claimed">The time in the request.</param>
    /// <param name="profile">The time of the previous request, or 0 if there was none.</param>
    /// <param name="expected">The new time of the profile.</param>
    [Theory]
    [InlineData(1000, 1034, 1000, 1034)]
    [InlineData(1000, 1035, 1000, 1035)]
    [InlineData(1000, 1036, 1000, 1000)]
    [InlineData(1000, 999, 1000, 1000)]
    [InlineData(1000, 1010, 1020, 1000)] // The claimed time is before the profile's, so the clock counts, although that is earlier, too.
    [InlineData(1000, 1010, 0, 1000)]
    public void ClientTimeIsAcceptedOnlyWithinBounds(int clock, int claimed, int profile, int expected)
    {
        var status = new Status { frozenTime = new(clock), timeDiff = Duration.Days(9) };
        var current = new Timestamp(profile);

        status.ValidateTime(ref current, new(claimed));

        Assert.Equal(new Timestamp(expected), current);
    }

    [Fact]
    public async Task NicknameChangesButAMissingAvatarIsIgnored()
    {
        var player = await GamePlayer.Create();
        var defaultAvatar = GlobalConfigs.Instance.DefaultAvatar.itemId;
        Assert.Equal("Farmer", player.Server<Status>().nickname);
        await player.Play(new Status.UpdateSettings { langISO = "Rus" });
        Assert.Equal("Фермер", player.Server<Status>().nickname);
        Assert.Equal(defaultAvatar, player.Server<Status>().avatarId);

        const ItemId missingAvatar = (ItemId)77;
        await player.Play(new Status.UpdateNickname { nickname = "Ada", avatarId = missingAvatar });

        var status = player.Server<Status>();
        Assert.Equal("Ada", status.nickname);
        Assert.Equal(defaultAvatar, status.avatarId);
        Assert.False(status.showAvatar);
    }

    [Fact]
    public async Task SettingsAndTheChosenAvatarSurviveARestart()
    {
        var player = await GamePlayer.Create();
        var avatar = GameData.All<AvatarData>().First(avatar => avatar != GlobalConfigs.Instance.DefaultAvatar);
        await player.Give(ItemStack.Avatar(avatar));
        await player.Play(new Status.UpdateNickname { avatarId = avatar.itemId, showAvatar = true });
        await player.Play(new Status.UpdateSoundSettings { musicOff = true });
        await player.Play(new Status.UpdateCashConfirmSettings { cashSpendConfirm = true });

        var restarted = await GamePlayer.Create(player.Stored);

        var status = restarted.Server<Status>();
        Assert.Equal(avatar.itemId, status.avatarId);
        Assert.True(status.showAvatar);
        Assert.True(status.musicOff);
        Assert.False(status.soundOff);
        Assert.True(status.cashSpendConfirm);
    }

    /// <summary>At its start, the client asks the server to repair some modules.</summary>
    [Fact]
    public async Task ValidationOfModulesNeedsAListOfKnownOnes()
    {
        var player = await GamePlayer.Create();

        await player.RunOnServer(new Status.ValidateModules { validateList = ["Payments", "RNG"] });

        await player.Refused(new Status.ValidateModules(), "Module list is empty");
        await player.Refused(new Status.ValidateModules { validateList = ["Nothing"] });
    }
}
