/*
 * Plays rewarded videos of one placement from the game data and checks when the server grants or
 * refuses them. The tests move the player's clock to pass cooldowns and midnights, and read the
 * stored progress of the Advertisement module. The limits come from the game data, so the tests
 * keep working when those numbers change.
 */
using Corvane.Modules;

namespace Corvane.Tests;

public class AdvertisementTests
{
    /// <summary>
    /// A minimum level above 1 is needed so that a new player can be refused.
    /// </summary>
    readonly AdvertisementData _placement = GameData.All<AdvertisementData>().First(data => data.minLevel > 1);

    [Fact]
    public async Task RewardedVideoRespectsItsCooldownAndDailyLimit()
    {
        var player = await LevelledPlayer();
        var reward = _placement.levels[0];
        // Starting at the next midnight leaves a whole day for the videos and their cooldowns, so
        // the count doesn't start again in the middle of the loop.
        var midnight = Timestamp.DayStart(Timestamp.Now.Day(Duration.Zero) + 1, Duration.Zero);
        player.MoveTo(midnight);

        for (int show = 1; show <= reward.countPerDay; show++)
        {
            Assert.Equal(reward.rewards, await player.PlayForRewards(Watch()));
            await AssertUnavailable(player);
            player.Wait(reward.cooldown);
        }
        // The last cooldown is over by now, so only the daily limit can cause this refusal.
        await AssertUnavailable(player);
        Assert.Equal(reward.countPerDay, player.Ask(() => Advertisement.InstanceReadonly.TodayShowedCount));

        // The count starts again on each day, also if the main screen offers the first video.
        player.MoveTo(midnight + Duration.Days(1));
        await player.Play(Watch());
        Assert.Equal(1, player.Server<Advertisement>().GetProgress(_placement)!.showCount);
        player.MoveTo(midnight + Duration.Days(2));
        // Activating the placement first must not carry over yesterday's count.
        await player.Play(new Advertisement.Activate { data = _placement });
        await player.Play(Watch());
        Assert.Equal(1, player.Server<Advertisement>().GetProgress(_placement)!.showCount);
    }

    [Fact]
    public async Task ActivatedVideoPlacementIgnoresTheCooldownOnce()
    {
        var player = await LevelledPlayer();
        await player.Play(new Advertisement.Activate { data = _placement });
        // Read before the clock moves on, so this is the time of the activation.
        var armed = player.Server<Status>().frozenTime;
        player.Wait(Duration.Minutes(1));

        await player.Play(Watch());

        // The last show time is still that of the activation, a minute before the video. The next
        // attempt is refused, as the exemption is used up.
        Assert.Equal(armed, player.Server<Advertisement>().GetProgress(_placement)!.lastShowTime);
        await AssertUnavailable(player);
    }

    [Fact]
    public async Task VideoPlacementOfAHigherLevelIsRefused()
    {
        var player = await GamePlayer.Create();

        Assert.Equal("Requirement not reached. Placement: " + _placement.placement, (await player.Refused(Watch())).Message);
        Assert.Equal("Min level not reached. Placement: " + _placement.placement,
            (await player.Refused(new Advertisement.Activate { data = _placement })).Message);
    }

    Advertisement.ShowAndTakeReward Watch() => new() { data = _placement, adsViewed = true };

    async Task AssertUnavailable(GamePlayer player) =>
        Assert.Equal("Unavailable. Placement: " + _placement.placement, (await player.Refused(Watch())).Message);

    async Task<GamePlayer> LevelledPlayer()
    {
        var player = await GamePlayer.Create();
        // Exactly the minimum level must be enough.
        await player.Play(new TestRequests.SetLevel { level = _placement.minLevel });
        return player;
    }
}
