/*
 * Drives quests through the requests of a simulated player and compares the state that results.
 * Test requests first bring the player to the needed level or town, then StartQuest adds a quest,
 * reported actions advance it and CompleteQuest ends it. Quest state is read through Running
 * inside player.Ask, and CompleteQuest needs the id that the quest received when it started.
 */
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks how quests start, what they count and when they can be completed.</summary>
public class QuestTests
{
    /// <summary>
    /// Evaluated at each use, within player.Ask, so that it yields the quests of the player who is
    /// asked. A static field would keep a single instance.
    /// </summary>
    static Quests Running => Quests.InstanceReadonly;

    [Fact]
    public async Task QuestCanBeStartedAndRewardedOnlyOnce()
    {
        var player = await GamePlayer.Create();
        var loaves = ContentFiles.Get<StoryQuestData>("firstLoaves");
        var start = new Quests.StartQuest { quest = loaves };
        Assert.Equal(Quests.QuestState.Unavailible, player.Ask(() => Running.GetQuestState(loaves)));
        await player.Refused(start, "Level 2");
        await player.Play(new TestRequests.SetLevel { level = 2 });
        await player.Play(start);

        var id = player.Ask(() => Running.Find(loaves)!.questId);
        var complete = new Quests.CompleteQuest { questId = id };
        var bread = ((CollectRecipeStep)loaves.elements[0]).anyItem[0];
        // Only the two loaves count. The wheat is there to show that other items are ignored.
        await player.Play(new TestRequests.ReportAction { collected = [bread, bread, GlobalConfigs.Instance.items.wheat] });
        Assert.Equal(2, player.Ask(() => Running.GetProgress(id)!.GetProgress()));
        // With 2 of 5 loaves, the quest can't be completed yet.
        Assert.IsType<NotSupportedException>(await player.Refused(complete));

        await player.Play(new TestRequests.ReportAction { collected = [bread, bread, bread] });
        await player.Play(new TestRequests.ReportAction { collected = [bread] }); // The task is already done, so this doesn't count.
        Assert.Equal(5, player.Ask(() => Running.GetProgress(id)!.GetProgress()));
        await player.Exchange(complete, price: [], loaves.awards);
        Assert.Equal(Quests.QuestState.Completed, player.Ask(() => Running.GetQuestState(loaves)));

        // A completed quest can neither start again nor give its rewards again.
        await player.Refused(start, "Can't start quest");
        // Unlike the second start, the second completion isn't refused. It goes through, but must
        // change nothing.
        await player.Exchange(complete, price: [], reward: []);
    }

    [Fact]
    public async Task OrdinaryActionsAdvanceTheQuestsThatAskForThem()
    {
        var player = await WorkDay.CreatePlayer();
        // The field quest counts harvested units, not harvests, so its expected value follows the
        // configured yield: two harvests of 3 units would give 6.
        int harvest = player.Ask(() => ItemsMap.Instance.GetRecipe(GlobalConfigs.Instance.items.wheat.itemId)!.rewards[0].amount);
        (string quest, float count)[] expected =
        [
            ("walkOrders", 3), ("walkSowing", 2), ("walkStalls", 2), ("walkWorkshops", 1), ("walkFeeding", 2), ("dailyField", 2 * harvest),
            ("dailyAnimals", 2), ("dailyWorkshop", 1), ("dailyOrders", 1), ("dailyShip", 1), ("dailyPuzzle", 1), ("dailyBureau", 1),
        ];
        // Progress stops at a quest's target, so 100 keeps every count below it. The quests must
        // run before the work day begins, or its actions would be missed.
        foreach (var (quest, _) in expected)
            await player.Play(new TestRequests.StartQuest { quest = ContentFiles.Get<QuestBaseData>(quest), target = 100 });

        await WorkDay.Do(player);

        Assert.All(expected, entry =>
            Assert.Equal(entry.count, player.Ask(() => Running.Find(ContentFiles.Get<QuestBaseData>(entry.quest))!.GetProgress())));
    }

    /// <summary>The people who already live in the town don't count.</summary>
    [Fact]
    public async Task PopulationGoalStartsAtZeroAndCountsNewPeople()
    {
        var player = await GamePlayer.Create();
        var goal = ContentFiles.Get<MainGoalData>("peopleForHarbour");
        await player.Play(new TestRequests.BuildTown { level = 7 });
        int before = player.Server<PlayerCity>().population;
        // With nobody in the town, a goal that wrongly counted the earlier people would start at
        // zero, too, and the test would prove nothing.
        Assert.True(before > 0);
        await player.Play(new Quests.StartQuest { quest = goal });
        Assert.Equal(0, player.Ask(() => Running.Find(goal)!.GetProgress()));

        await player.Play(new TestRequests.BuildTown { level = 8 });
        // If the population grew from 40 to 55, the goal would have to show 15.
        Assert.Equal(player.Server<PlayerCity>().population - before, player.Ask(() => Running.Find(goal)!.GetProgress()));
    }

    /// <summary>The season itself starts its quests, with targets that fit the player. Requests of the client must not start them.</summary>
    [Fact]
    public async Task SeasonQuestsCannotBeStartedByTheClient()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 30 });
        // Taking the quests from all game data also covers those that are added to the
        // configuration later.
        foreach (var quest in GameData.All<QuestBaseData>().Where(quest => quest is LongTermQuestData or SeasonPassDailyQuestData))
            await player.Refused(new Quests.StartQuest { quest = quest }, "Can't start quest");
    }

    [Fact]
    public async Task IdOfACompletedQuestIsReused()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 2 });
        var orders = ContentFiles.Get<StoryQuestData>("neighbourOrders");
        QuestBaseData[] quests = [ContentFiles.Get<StoryQuestData>("firstLoaves"), orders, ContentFiles.Get<StoryQuestData>("lilyMovesIn")];
        foreach (var quest in quests)
            await player.Play(new Quests.StartQuest { quest = quest });
        // A quest is refused while it runs, not only after its completion.
        await player.Refused(new Quests.StartQuest { quest = quests[0] }, "Can't start quest");

        // The quest in the middle is the one to end, so its id becomes free while the quests
        // started before and after it keep theirs.
        var id = player.Ask(() => Running.Find(orders)!.questId);
        await player.ReportActions(Quests.QuestTrigger.OrderCompleted, times: 8);
        await player.Play(new Quests.CompleteQuest { questId = id });
        var next = ContentFiles.Get<MainGoalData>("peopleForHarbour");
        await player.Play(new Quests.StartQuest { quest = next });
        // An id identifies a quest only while that quest runs, so it can't serve as a lasting key.
        Assert.Equal(id, player.Ask(() => Running.Find(next)!.questId));
    }
}
