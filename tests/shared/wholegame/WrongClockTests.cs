using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Clocks of devices are set wrong, and right again.</summary>
public class WrongClockTests
{
    [Theory]
    [InlineData(1), InlineData(400)]
    public async Task WhatWasBegunWhileTheClockWasAheadIsOver(int days)
    {
        var now = Timestamp.Now;
        var ahead = now + Duration.Days(days);
        var mayor = await Mayor.Start(time: ahead);
        int actions = 200;
        await mayor.PlayUntil(() => actions-- == 0, Duration.Days(5));

        byte[] stored = StoredProfile.Edit(mayor.Game.Stored, status => (status["lastAuth"], status["frozenTime"]) = (ahead.value, now.value), nameof(Status));
        mayor = await Mayor.Start(stored);

        Assert.True(mayor.Game.Ask(() => Orderboard.InstanceReadonly.collectTime.Passed));
        Assert.DoesNotContain(mayor.Game.Ask(() => Recipes.InstanceReadonly.buildings.Values.Select(host => host.FinishTime.TimeLeft).ToArray()), left => left > Duration.Days(1));
        actions = 100;
        await mayor.PlayUntil(() => actions-- == 0, Duration.Hours(12));
    }

    /// <summary>They come once a day, and the day of the last time lies far ahead.</summary>
    [Fact]
    public async Task PresentsOfTheDogAndTasksOfTheSeasonComeAgain()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SettleDown { level = 20, storage = 500 });
        await player.Play(new TestRequests.BefriendDog());
        var season = ContentFiles.Get<SeasonPassData>("lanternWalk");
        player.MoveTo(player.Ask(() => season.NearestSchedule.EndTime));
        await player.Play(new SeasonPass.Start { item = season });
        await player.PlayForRewards(new FarmDog.TryClaimDailyReward());

        byte[] stored = StoredProfile.Edit(player.Stored, dog => dog["day"] = dog["day"].AsInt32 + 400, nameof(FarmDog));
        stored = StoredProfile.Edit(stored, pass => pass["progress"]["dailyQuests"]["day"] = pass["progress"]["dailyQuests"]["day"].AsInt32 + 400, nameof(SeasonPass));
        var now = player.Ask(() => Timestamp.Now);
        player = await GamePlayer.Create(stored);
        player.MoveTo(now + Duration.Days(2));

        Assert.NotEmpty(await player.PlayForRewards(new FarmDog.TryClaimDailyReward()));
        await player.Play(new SeasonPass.UpdateDailyQuests());
    }
}
