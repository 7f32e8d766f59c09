using Corvane.Modules;
using MongoDB.Bson;

namespace Corvane.Tests;

/// <summary>Checks the quest that asks for five orders each day. A finished quest waits until the player collects its reward.</summary>
public class DailyQuestTests
{
    /// <summary>The number of orders that finish the quest.</summary>
    const int Target = 5;

    [Fact]
    public async Task UnfinishedDailyQuestLosesItsProgressAtMidnight()
    {
        var player = await StartAtNoon();
        await CompleteOrders(player, 3);
        player.Wait(Duration.Hours(13));
        Assert.Equal(0, player.Ask(() => GetQuest()!.GetProgress()));
    }

    [Fact]
    public async Task RewardOfAFinishedDailyQuestCanBeCollectedOnLaterDays()
    {
        var player = await StartAtNoon();
        await CompleteOrders(player, Target);
        player.Wait(Duration.Days(1));
        await CompleteOrders(player, 1);
        player.Wait(Duration.Days(1));
        await CompleteOrders(player, 2);
        await CollectReward(player);
        // The second day's quest wasn't finished, so the third day's quest follows.
        Assert.Equal(2, player.Ask(() => GetQuest()!.GetProgress()));
    }

    [Fact]
    public async Task SeveralFinishedDailyQuestsCanWaitForTheirRewards()
    {
        const int days = 3;
        var player = await StartAtNoon();
        for (int day = 0; day < days; day++)
        {
            await CompleteOrders(player, Target);
            player.Wait(Duration.Days(1));
        }
        for (int day = 0; day < days; day++)
            await CollectReward(player);
        Assert.Equal(Quests.QuestState.NotStarted, GetState(player));
    }

    [Fact]
    public async Task DailyQuestCanBeCompletedOnceADay()
    {
        var player = await StartAtNoon();
        await CompleteOrders(player, Target);
        await CollectReward(player);
        Assert.Equal(Quests.QuestState.Unavailible, GetState(player));
        player.Wait(Duration.Hours(13));
        Assert.Equal(Quests.QuestState.NotStarted, GetState(player));
        await player.Play(new Quests.StartQuest { quest = DailyQuestData.Instance });
        await CompleteOrders(player, Target);
        await CollectReward(player);
    }

    /// <summary>The player completes the quest while the clock is ten days ahead.</summary>
    [Fact]
    public async Task DailyQuestIsAvailableAfterTheClockWasCorrected()
    {
        var player = await StartAtNoon();
        player.Wait(Duration.Days(10));
        await CompleteOrders(player, Target);
        await CollectReward(player);
        player.Wait(-Duration.Days(10));
        Assert.Equal(Quests.QuestState.NotStarted, GetState(player));
    }

    [Fact]
    public async Task SevenFinishedDailyQuestsCanWaitWhileANewerOneIsInProgress()
    {
        var player = await StartAtNoon();
        await FinishOnePerDay(player, days: 10);
        Assert.Equal(7 + 1, CountQuests(player));
    }

    /// <summary>Older builds had no limit. The quests that already wait stay, but no further ones are added.</summary>
    [Fact]
    public async Task MoreFinishedDailyQuestsOfAnOlderProfileKeepWaiting()
    {
        const int oldCount = 95;
        var player = await StartAtNoon();
        await FinishOnePerDay(player, days: 10);
        player = await GamePlayer.Create(StoredProfile.Edit(player.Stored, quests => AddFinishedQuests(quests, oldCount), nameof(Quests)));
        player.Wait(Duration.Days(100));
        Assert.Equal(oldCount, CountQuests(player));
        await FinishOnePerDay(player, days: 1);
        Assert.Equal(oldCount, CountQuests(player));

        for (int i = 0; i < oldCount; i++)
            await player.Play(new Quests.CompleteQuest { questId = player.Ask(() => GetQuest()!.questId) });
        Assert.Null(player.Ask(GetQuest));
    }

    static async Task<GamePlayer> StartAtNoon()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 6 });
        var timezone = DailyQuestData.Instance.timezone;
        int tomorrow = Timestamp.Now.Day(timezone) + 1;
        player.MoveTo(Timestamp.DayStart(tomorrow, timezone) + Duration.Hours(12));
        await player.Play(new Quests.StartQuest { quest = DailyQuestData.Instance });
        return player;
    }

    static Task CompleteOrders(GamePlayer player, int count) => player.ReportActions(Quests.QuestTrigger.CargoportOrderCompleted, count);

    static async Task FinishOnePerDay(GamePlayer player, int days)
    {
        for (int day = 0; day < days; day++)
        {
            await CompleteOrders(player, Target);
            player.Wait(Duration.Days(1));
        }
    }

    /// <summary>Completes the oldest of the player's daily quests, and checks its reward.</summary>
    static Task CollectReward(GamePlayer player) => player.Exchange(
        new Quests.CompleteQuest { questId = player.Ask(() => GetQuest()!.questId) },
        price: [],
        player.Ask(() => DailyQuestData.Instance.GetAllAwards(null).ToArray()));

    static Quests.QuestState GetState(GamePlayer player) => player.Ask(() => Quests.InstanceReadonly.GetQuestState(DailyQuestData.Instance));

    /// <summary>Returns the oldest of the current player's daily quests, or null if there is none.</summary>
    static QuestProgress? GetQuest() => Quests.InstanceReadonly.Find(DailyQuestData.Instance);

    /// <summary>Counts the finished quests that wait and the one that is in progress.</summary>
    static int CountQuests(GamePlayer player)
    {
        int count = 0;
        for (var quest = player.Server<Quests>().Find(DailyQuestData.Instance); quest != null; quest = quest.Next)
            count++;
        return count;
    }

    /// <summary>Copies the newest daily quest in the stored module until there is the given number of daily quests.</summary>
    static void AddFinishedQuests(BsonDocument quests, int count)
    {
        // Each daily quest contains the one of the next day.
        var newest = quests["progress"].AsBsonDocument.Values.Single(quest => quest["dataId"] == (int)DailyQuestData.Instance.itemId).AsBsonDocument;
        int present = 1;
        for (; newest.Contains("next"); present++)
            newest = newest["next"].AsBsonDocument;
        for (; present < count; present++)
        {
            var copy = newest.DeepClone().AsBsonDocument;
            newest["next"] = copy;
            newest = copy;
        }
    }
}
