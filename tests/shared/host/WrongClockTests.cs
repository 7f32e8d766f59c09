/*
 * Plays with a clock that is one or 400 days ahead, then loads the saved profile at the right time
 * and checks that the player can go on.
 */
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
        // A finish time kept from the wrong clock could be up to 400 days away, whereas one day is
        // accepted as a normal wait.
        Assert.DoesNotContain(mayor.Game.Ask(() => Recipes.InstanceReadonly.buildings.Values.Select(host => host.FinishTime.TimeLeft).ToArray()), left => left > Duration.Days(1));
        actions = 100;
        await mayor.PlayUntil(() => actions-- == 0, Duration.Hours(12));
    }
}
