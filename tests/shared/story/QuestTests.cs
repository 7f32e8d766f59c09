using Corvane.Modules;
using MongoDB.Bson;

namespace Corvane.Tests;

public class QuestTests
{
    static Quests Running => Quests.InstanceReadonly;

    [Fact]
    public async Task QuestCanBeStartedAndRewardedOnlyOnce()
    {
        var player = await GamePlayer.Create();
        var loaves = Quest("firstLoaves");
        var bread = ((CollectRecipeStep)loaves.elements[0]).anyItem[0];
        Assert.Equal(Quests.QuestState.Unavailible, player.Ask(() => Running.GetQuestState(loaves)));
        Assert.Equal("Level 2", (await player.Refused(new Quests.StartQuest { quest = loaves })).Message);

        await player.Play(new TestRequests.SetLevel { level = 2 });
        await player.Play(new Quests.StartQuest { quest = loaves });
        var id = player.Ask(() => Running.Find(loaves)!.questId);
        await player.Play(new TestRequests.ReportAction { collected = [bread, bread, GlobalConfigs.Instance.items.wheat] });
        Assert.Equal(2, player.Ask(() => Running.GetProgress(id)!.GetProgress()));
        Assert.IsType<NotSupportedException>(await player.Refused(new Quests.CompleteQuest { questId = id }));

        await player.Play(new TestRequests.ReportAction { collected = [bread, bread, bread] });
        await player.Play(new TestRequests.ReportAction { collected = [bread] });
        Assert.Equal(5, player.Ask(() => Running.GetProgress(id)!.GetProgress()));
        await player.Exchange(new Quests.CompleteQuest { questId = id }, price: [], loaves.awards);
        Assert.Equal(Quests.QuestState.Completed, player.Ask(() => Running.GetQuestState(loaves)));

        // A completed quest can neither start again nor give its rewards again.
        Assert.Equal("Can't start quest", (await player.Refused(new Quests.StartQuest { quest = loaves })).Message);
        await player.Exchange(new Quests.CompleteQuest { questId = id }, price: [], reward: []);
    }

    [Fact]
    public async Task OrdinaryActionsAdvanceTheQuestsThatAskForThem()
    {
        var player = await WorkDay.CreatePlayer();
        int harvest = player.Ask(() => ItemsMap.Instance.GetRecipe(GlobalConfigs.Instance.items.wheat.itemId)!.rewards[0].amount);
        (string quest, float count)[] expected =
        [
            ("walkOrders", 3), ("walkSowing", 2), ("walkStalls", 2), ("walkWorkshops", 1), ("walkFeeding", 2), ("dailyField", 2 * harvest),
            ("dailyAnimals", 2), ("dailyWorkshop", 1), ("dailyOrders", 1), ("dailyShip", 1), ("dailyPuzzle", 1), ("dailyBureau", 1),
        ];
        foreach (var (quest, _) in expected)
            await player.Play(new TestRequests.StartQuest { quest = Quest(quest), target = 100 });
        await WorkDay.Do(player);
        Assert.Equal(expected, player.Ask(() => expected.Select(entry => (entry.quest, Running.Find(Quest(entry.quest))!.GetProgress())).ToArray()));
    }

    /// <summary>Story points aren't used up: each chapter needs more of them than the one before.</summary>
    [Fact]
    public async Task StoryPointsCompleteChaptersWhichGiveAChestEach()
    {
        var player = await GamePlayer.Create();
        var chapters = StoriesData.Instance!.chapters;
        Assert.Equal("too early to unlock", (await player.Refused(new Stories.UnlockRequest())).Message);
        await player.Play(new TestRequests.SetLevel { level = StoriesData.Instance.unlockLevel });
        await player.Play(new Stories.UnlockRequest());
        Assert.True(player.Ask(() => Stories.InstanceReadonly.IsUnlocked));
        for (int chapter = 0; chapter < 2; chapter++)
        {
            var complete = new Stories.CompleteChapterRequest { chapter = chapter };
            Assert.Equal("story points not reached", (await player.Refused(complete)).Message);
            await player.Give(ItemStack.Currency(CurrencyType.StoryPoints, chapters[chapter].storyPointsToComplete - player.Inventory.storyPoints));
            await player.Exchange(complete, price: [], [ItemStack.Chest(chapters[chapter].reward!, 1)]);
            await player.Exchange(complete, price: [], reward: []);
        }
        Assert.Equal(2, player.Server<Stories>().currentChapter);
    }

    /// <summary>The people who already live in the town don't count.</summary>
    [Fact]
    public async Task PopulationGoalStartsAtZeroAndCountsNewPeople()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 7 });
        int before = player.Server<PlayerCity>().population;
        Assert.True(before > 0);
        await player.Play(new Quests.StartQuest { quest = Quest("peopleForHarbour") });
        Assert.Equal(0, player.Ask(() => Running.Find(Quest("peopleForHarbour"))!.GetProgress()));

        await player.Play(new TestRequests.BuildTown { level = 8 });
        Assert.Equal(player.Server<PlayerCity>().population - before, player.Ask(() => Running.Find(Quest("peopleForHarbour"))!.GetProgress()));
    }

    /// <summary>The season itself starts its quests, with targets that fit the player. Requests of the client must not start them.</summary>
    [Fact]
    public async Task SeasonQuestsCannotBeStartedByTheClient()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 30 });
        foreach (var quest in GameData.All<QuestBaseData>().Where(quest => quest is LongTermQuestData or SeasonPassDailyQuestData))
            Assert.Equal("Can't start quest", (await player.Refused(new Quests.StartQuest { quest = quest })).Message);
    }

    [Fact]
    public async Task IdOfACompletedQuestIsReused()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 2 });
        QuestBaseData[] quests = [Quest("firstLoaves"), Quest("neighbourOrders"), Quest("lilyMovesIn"), Quest("peopleForHarbour")];
        foreach (var quest in quests[..3])
            await player.Play(new Quests.StartQuest { quest = quest });
        Assert.Equal("Can't start quest", (await player.Refused(new Quests.StartQuest { quest = quests[0] })).Message);

        for (int i = 0; i < 8; i++)
            await player.Play(new TestRequests.ReportAction { trigger = Quests.QuestTrigger.OrderCompleted });
        await player.Play(new Quests.CompleteQuest { questId = (QuestId)2 });
        await player.Play(new Quests.StartQuest { quest = quests[3] });
        Assert.Equal((QuestId)2, player.Ask(() => Running.Find(quests[3])!.questId));
    }

    /// <summary>An unfinished daily quest loses its progress at midnight. The reward of a completed one can still be collected on later days.</summary>
    [Fact]
    public async Task DailyQuestStartsAgainEachDay()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 6 });
        var basket = DailyQuestData.Instance;
        var noon = Timestamp.DayStart(Timestamp.Now.Day(basket.timezone) + 1, basket.timezone) + Duration.Hours(12);
        player.MoveTo(noon);
        await player.Play(new Quests.StartQuest { quest = basket });
        await Deliver(3);
        player.Wait(Duration.Hours(13));
        Assert.Equal(0, player.Ask(() => Running.Find(basket)!.GetProgress()));

        await Deliver(5);
        player.Wait(Duration.Hours(26));
        await Deliver(1);
        player.Wait(Duration.Hours(24));
        await Deliver(2);
        await Collect();
        Assert.Equal(2, player.Ask(() => Running.Find(basket)!.GetProgress()));
        for (int day = 0; day < 3; day++)
        {
            await Deliver(5);
            player.Wait(Duration.Hours(24));
        }
        for (int day = 0; day < 3; day++)
            await Collect();
        Assert.Equal(Quests.QuestState.NotStarted, player.Ask(() => Running.GetQuestState(basket)));

        await player.Play(new Quests.StartQuest { quest = basket });
        await Deliver(5);
        await Collect();
        Assert.Equal(Quests.QuestState.Unavailible, player.Ask(() => Running.GetQuestState(basket)));
        player.Wait(Duration.Hours(23));
        Assert.Equal(Quests.QuestState.NotStarted, player.Ask(() => Running.GetQuestState(basket)));

        // Ten days pass only because of a wrong clock, which is corrected afterwards.
        player.Wait(Duration.Days(10));
        await player.Play(new Quests.StartQuest { quest = basket });
        await Deliver(5);
        await Collect();
        player.Wait(-Duration.Days(10));
        Assert.Equal(Quests.QuestState.NotStarted, player.Ask(() => Running.GetQuestState(basket)));

        async Task Deliver(int orders)
        {
            for (int i = 0; i < orders; i++)
                await player.Play(new TestRequests.ReportAction { trigger = Quests.QuestTrigger.CargoportOrderCompleted });
        }

        Task Collect() => player.Exchange(
            new Quests.CompleteQuest { questId = player.Ask(() => Running.Find(basket)!.questId) },
            price: [], player.Ask(() => basket.GetAllAwards(null).ToArray()));
    }

    /// <summary>Up to seven completed daily quests can wait while a newer one is in progress. Players of older builds, without this limit, keep all.</summary>
    [Fact]
    public async Task SevenFullDailyBasketsCanWaitAndOlderProfilesKeepMore()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 6 });
        var basket = DailyQuestData.Instance;
        await player.Play(new Quests.StartQuest { quest = basket });
        for (int day = 0; day < 10; day++)
            await Fill();
        Assert.Equal(8, CountBaskets());

        byte[] old = StoredProfile.Edit(player.Stored, quests =>
        {
            var last = quests["progress"].AsBsonDocument.Values.Single(quest => quest["dataId"] == (int)basket.itemId).AsBsonDocument;
            while (last.Contains("next"))
                last = last["next"].AsBsonDocument;
            for (int i = CountBaskets(); i < 95; i++)
            {
                var next = last.DeepClone().AsBsonDocument;
                last["next"] = next;
                last = next;
            }
        }, nameof(Quests));
        player = await GamePlayer.Create(old);
        player.Wait(Duration.Days(100));
        Assert.Equal(95, CountBaskets());
        await Fill();
        Assert.Equal(95, CountBaskets());
        for (int i = 0; i < 95; i++)
            await player.Play(new Quests.CompleteQuest { questId = player.Ask(() => Running.Find(basket)!.questId) });
        Assert.Null(player.Ask(() => Running.Find(basket)));

        async Task Fill()
        {
            for (int i = 0; i < 5; i++)
                await player.Play(new TestRequests.ReportAction { trigger = Quests.QuestTrigger.CargoportOrderCompleted });
            player.Wait(Duration.Days(1));
        }

        int CountBaskets()
        {
            int count = 0;
            for (var quest = player.Server<Quests>().Find(basket); quest != null; quest = quest.Next)
                count++;
            return count;
        }
    }

    /// <summary>The client names the building and its current level in the request, so the server must check both.</summary>
    [Fact]
    public async Task BuildingCanHaveOneQuestForItsNextLevel()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 6 });
        var buildings = player.Ask(() => PlayerCity.InstanceReadonly.slots
            .Where(pair => pair.Value is PlayerCitySlotBuilding { level: > 0, LevelData.todoReward.Length: > 0 })
            .Select(pair => (pair.Key, pair.Value.buildingLevel)).Take(2).ToArray());
        var (sceneId, level) = buildings[1];
        foreach (int wrong in new[] { level - 1, level + 1 })
            Assert.Equal(
                $"Building {(int)sceneId} can't be upgraded from level {wrong}. Its level is {level}",
                (await player.Refused(new Quests.StartCityBuildingQuest { slotId = sceneId, level = wrong })).Message);
        Assert.Equal(
            "The lot -99999 has no building",
            (await player.Refused(new Quests.StartCityBuildingQuest { slotId = (SceneId)(-99999), level = level })).Message);

        foreach (var (slot, current) in buildings)
            await player.Play(new Quests.StartCityBuildingQuest { slotId = slot, level = current });
        Assert.Equal(
            $"Another quest already asks for building {(int)sceneId}",
            (await player.Refused(new Quests.StartCityBuildingQuest { slotId = sceneId, level = level })).Message);
        player = await GamePlayer.Create(player.Stored);
        Assert.False(player.Ask(() => Running.CanComplete((QuestId)2)));
        var reward = player.Ask(() => ((PlayerCitySlotBuilding)PlayerCity.InstanceReadonly.slots[sceneId]!).LevelData!.todoReward);
        await player.Play(new TestRequests.BuildTown { level = 40 });
        await player.Play(new TestRequests.SetCityLevel { sceneId = sceneId, level = level + 1 });
        Assert.Equal(reward, await player.PlayForRewards(new Quests.CompleteQuest { questId = (QuestId)2 }));
        Assert.Empty(player.Server<Quests>().completed);
        Assert.Equal([(QuestId)1], player.Server<Quests>().progress.Keys); // The quest for the other building goes on.
    }

    /// <summary>A quest can be removed from the configuration while players work on it.</summary>
    [Fact]
    public async Task DeletedQuestIsRemovedFromTheProfile()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 2 });
        foreach (string name in new[] { "firstLoaves", "lilyMovesIn" })
            await player.Play(new Quests.StartQuest { quest = Quest(name) });
        player = await GamePlayer.Create(StoredProfile.Edit(player.Stored, quests => quests["progress"]["1"]["dataId"] = 12345, nameof(Quests)));
        Assert.Equal([Quest("lilyMovesIn")], player.Server<Quests>().progress.Values.Select(quest => quest.data));
    }

    /// <summary>All quests observe every harvest. If one of them threw an exception, the player couldn't harvest any more.</summary>
    [Fact]
    public async Task QuestForADeletedItemDoesNotPreventHarvests()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 30 });
        await player.Play(new Quests.StartQuest { quest = Quest("firstLoaves") });
        var bread = ((CollectRecipeStep)Quest("firstLoaves").elements[0]).anyItem[0];
        byte[] stored = StoredProfile.Edit(player.Stored,
            quests => quests["progress"]["1"]["steps"] = new BsonDocument(
                $"{(int)Quest("firstLoaves").elements[0].fileId}",
                new BsonDocument("xtra", new BsonDocument { { "value", 3.0 }, { "anyItem", new BsonArray { 12345 } } })),
            nameof(Quests));

        player = await GamePlayer.Create(stored);
        await player.Play(new TestRequests.ReportAction { collected = [bread] });
        Assert.False(player.Ask(() => Running.CanComplete((QuestId)1)));
    }

    /// <summary>A running quest can replace its configured building. If the replacement has been deleted, the configured building applies again.</summary>
    [Fact]
    public async Task QuestForADeletedBuildingAsksForTheConfiguredOne()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 2 });
        await player.Play(new Quests.StartQuest { quest = Quest("lilyMovesIn") });
        var home = (HaveCityBuildingsStep)Quest("lilyMovesIn").elements[0];
        player = await GamePlayer.Create(StoredProfile.Edit(player.Stored, quests => quests["progress"]["1"]["steps"] = new BsonDocument(
            $"{(int)home.fileId}", new BsonDocument("xtra", new BsonDocument("playerEntity", 12345))), nameof(Quests)));
        Assert.Equal(home.entityData.ToVariant(), player.Ask(() => home.GetEntity(Running.GetProgress((QuestId)1)!.GetStep(home))));
    }

    [Theory, MemberData(nameof(Counted))]
    public void QuestTasksCountOnlyMatchingActions(string _, Func<QuestStepProgress, bool> happen, float expected)
    {
        var progress = new QuestStepProgress();
        Assert.Equal(expected > 0, happen(progress));
        Assert.Equal(expected, progress.progress);
    }

    public static TheoryData<string, Func<QuestStepProgress, bool>, float> Counted()
    {
        var wood = ItemStack.Money(3);
        return new()
        {
            { "a sale isn't use", progress => new TrackItemSpentStep { targetItem = wood }.Capture(new(wood, itemSold: true), progress), 0 },
            { "use", progress => new TrackItemSpentStep { targetItem = wood }.Capture(new(wood.WithAmount(4), itemSold: false), progress), 4 },
            { "something else", progress => new EarnResourcesStep { stack = wood }.Capture(new(ItemStack.Cash(4), TransactionSource.Cheat), progress), 0 },
            { "income", progress => new EarnResourcesStep { stack = wood }.Capture(new(ItemStack.Money(5), TransactionSource.Cheat), progress), 5 },
            { "points of a lost race", progress => new MinigameLevelCompleteStep { trigger = Quests.MinigameQuestTrigger.MinigameGetPoints }.Capture(new(70, true, false), progress), 0 },
            { "points of a race", progress => new MinigameLevelCompleteStep { trigger = Quests.MinigameQuestTrigger.MinigameGetPoints }.Capture(new(70, false, true), progress), 70 },
            { "a second try", progress => new MinigameLevelCompleteStep { completeOnFirstTry = true }.Capture(new(70, false, true), progress), 0 },
            { "three loads of two", progress => new StartRecipeStep { type = StartRecipeStep.StepType.CostItem, costItem = Good }.Capture(new(new RecipeData { cost = [ItemStack.Item(Good, 2)] }, 3), progress), 6 },
        };
    }

    static ItemData Good { get; } = new() { itemId = (ItemId)77 };

    static QuestBaseData Quest(string name) => GameData.All<QuestBaseData>().Single(quest => quest.assetName == name);
}
