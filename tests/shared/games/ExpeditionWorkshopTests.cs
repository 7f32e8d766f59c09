using Corvane.Modules;
using static Corvane.Modules.Expeditions.CompleteNeedResourcesNode;
using static Corvane.Tests.ExpeditionSteps;

namespace Corvane.Tests;

/// <summary>Checks workshops on expeditions. They make one thing after another from items that the player has paid.</summary>
public class ExpeditionWorkshopTests
{
    /// <summary>A workshop that makes lenses from glass and resin.</summary>
    static readonly ENodeNeedResources Kiln = (ENodeNeedResources)Upriver[(FileId)172]!;

    /// <summary>The goals to clear the obstacles in which players find the glass and the resin.</summary>
    static readonly ENodeClearObstacle Glass = (ENodeClearObstacle)Upriver[(FileId)161]!, Resin = (ENodeClearObstacle)Upriver[(FileId)131]!;

    /// <summary>A table at which the player makes lunches from items of the farm. They restore energy.</summary>
    static readonly ENodeNeedResources LunchTable = (ENodeNeedResources)Upriver[(FileId)42]!;

    [Fact]
    public async Task WorkshopAcceptsNoMorePaymentsThanItHasSlots()
    {
        var player = await OpenKiln();
        int lenses = 0;
        while (lenses < Kiln.StepCount)
        {
            for (int slot = 0; slot < Kiln.craftSlotCount; slot++)
                await player.Play(Pay(Kiln));
            lenses += Kiln.craftSlotCount;
            await player.Refused(Pay(Kiln), "Cannot add more in craft queue");
            if (lenses < Kiln.StepCount)
                await WaitAndCollect(player, Kiln, Kiln.craftSlotCount);
        }
    }

    /// <summary>Diamonds finish the lens in progress. The next one in the queue then needs its full time.</summary>
    [Fact]
    public async Task DiamondsFinishOneStepOfTheWorkshopAndTheNextOneStarts()
    {
        var player = await OpenKiln();
        var duration = Kiln.steps[0].duration;
        await player.Play(Pay(Kiln));
        await player.Play(Pay(Kiln));
        player.Wait(Duration.Minutes(1));

        Assert.Equal(duration - Duration.Minutes(1), player.Ask(() => GetProgress().finishTime.TimeLeft));
        await FinishLens();
        Assert.Equal(1, GetProgress().progress);
        Assert.Equal(0, GetProgress().craftQueueLength);

        Assert.Equal(duration, player.Ask(() => GetProgress().finishTime.TimeLeft));
        await FinishLens();
        Assert.Equal(2, GetProgress().progress);
        Assert.Equal(0, GetProgress().craftQueueLength);
        Assert.True(GetProgress().finishTime.IsNull);

        async Task FinishLens()
        {
            int price = player.Ask(() => SharedUtils.GetSpeedupCashCost(GetProgress().finishTime, SpeedupType.Expedition));
            Assert.True(price > 0);
            await player.Exchange(Speedup(Kiln, price), [ItemStack.Cash(price)], Kiln.steps[0].rewards);
        }

        ENodeNeedResourcesProgress GetProgress() => (ENodeNeedResourcesProgress)player.Server<Expeditions>().progress[Upriver]!.progress[Kiln.fileId]!;
    }

    /// <summary>The player has found glass for two lenses, and has more than enough resin.</summary>
    [Fact]
    public async Task MaterialsOfTheWorkshopAreUsedOnlyOnce()
    {
        const int lenses = 2;
        var player = await SetOff();
        await player.Play(new CompleteGoals { goals = [.. Kiln.Parents, .. Glass.Parents, Resin] });
        var map = await EnterMap(player, Upriver);
        var found = Glass.obstacles.Take(lenses * Kiln.steps[0].resources[0].amount).Select(place => place.id);
        await player.Play(new ClearObstacles { map = map, obstacle = "riverGlass", ids = [.. found] });

        for (int i = 0; i < lenses; i++)
            await player.Play(Pay(Kiln));
        await WaitAndCollect(player, Kiln, lenses);
        Assert.StartsWith("Not enough", (await player.Refused(Pay(Kiln))).Message);
    }

    /// <summary>The lunches that are ready are all collected at once.</summary>
    [Fact]
    public async Task WorkshopTakesItemsForEachStepAndGivesAllFinishedProducts()
    {
        var player = await SetOff();
        var lunch = LunchTable.steps[0];
        await player.Play(new CompleteGoals { goals = [.. LunchTable.Parents] });
        await player.Give([.. lunch.resources.Multiply(2)]);
        await player.Exchange(Pay(LunchTable), lunch.resources, reward: []);
        await player.Exchange(Pay(LunchTable), lunch.resources, reward: []);
        player.Wait(lunch.duration * 2);
        await player.Exchange(Collect(LunchTable), price: [], lunch.rewards.Multiply(2));
    }

    /// <summary>Creates a player who can use the kiln, and who has all materials for it.</summary>
    static async Task<GamePlayer> OpenKiln()
    {
        var player = await SetOff();
        await player.Play(new CompleteGoals { goals = [.. Kiln.Parents, Glass, Resin] });
        return player;
    }

    /// <summary>Waits until the workshop has made a number of things, and collects them.</summary>
    static async Task WaitAndCollect(GamePlayer player, ENodeNeedResources workshop, int count)
    {
        player.Wait(workshop.steps[0].duration * count);
        await player.Play(Collect(workshop));
    }
}
