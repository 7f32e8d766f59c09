using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks how the farm dog arrives, and its daily reward.</summary>
public class FarmDogTests
{
    /// <summary>A player who changes the time zone gets no second reward on the same day.</summary>
    [Fact]
    public async Task DogGivesOneRewardADayInAnyTimeZone()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BefriendDog());
        Assert.NotEmpty(await player.PlayForRewards(new FarmDog.TryClaimDailyReward { timezone = Duration.Hours(14) }));
        foreach (int hours in (int[])[-12, 14, 0, -1000, 1000])
            Assert.Empty(await player.PlayForRewards(new FarmDog.TryClaimDailyReward { timezone = Duration.Hours(hours) }));
        player.Wait(Duration.Days(2));
        Assert.NotEmpty(await player.PlayForRewards(new FarmDog.TryClaimDailyReward()));
    }

    /// <summary>The dog comes some time after the quest for it. It then waits for its doghouse, which brings a reward.</summary>
    [Fact]
    public async Task DogArrivesAfterItsQuestAndGetsADoghouse()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 9 });
        await CompleteQuestForDog(player);

        var config = FarmDogData.Instance;
        await player.WaitFor(new FarmDog.UnlockDog(), config.dogUnlockTime);
        await player.Play(new FarmDog.UnlockDog());
        await player.Play(new FarmDog.SetName { newName = " rex " });
        Assert.Equal("Rex", player.Server<FarmDog>().DogName);

        await player.WaitFor(new FarmDog.BuildDefaultDoghouse(), config.doghouseBuildTime);
        await player.Play(new FarmDog.BuildDefaultDoghouse());
        Assert.True(player.Ask(() => FarmDog.DoghouseSlot(PlayerCity.InstanceReadonly)!.IsBuilt));
        await player.Exchange(new FarmDog.TryClaimDefaultDoghouseReward(), price: [], config.doghouseReward);
        await player.Refused(new FarmDog.TryClaimDefaultDoghouseReward());
    }

    /// <summary>Collects the milk that the quest asks for, and checks the quest's reward.</summary>
    static async Task CompleteQuestForDog(GamePlayer player)
    {
        var quest = FarmDogData.Instance.dogRequiredQuest!;
        await player.Play(new Quests.StartQuest { quest = quest });
        var milk = ContentFiles.Get<ItemData>("milk");
        await player.Play(new TestRequests.ReportAction { collected = [.. Enumerable.Repeat(milk, 10)] });
        var id = player.Ask(() => Quests.InstanceReadonly.Find(quest)!.questId);
        await player.Exchange(new Quests.CompleteQuest { questId = id }, price: [], quest.awards);
    }
}
