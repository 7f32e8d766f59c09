using Corvane.Gui.Story;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests quests in the journal, on the main screen and in the town.</summary>
public sealed class QuestTests : GameTests
{
    [Fact]
    public void JournalLeadsToTasksAndGivesTheirRewards()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 6);
        App.Await(new Stories.UnlockRequest().WaitForServerApprove());

        // The journal says at which level more quests follow. The quest about a house leads to the house's lot.
        App.Frames(2);
        Assert.Equal(($"{QuestSystem.GetUnseenCount()}", false), Marks);
        OpenJournal();
        Assert.Contains(Top.Object.AllBelow<Label>().ToArray(), label => label.Text == "You'll get more tasks at level 7.");
        App.Click(Find("lilyMovesIn").ShowButton.Rect);
        App.Until(() => Top is CityBuildingScreen);
        App.Advance(1);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Frames(2);
        Assert.Equal((null, false), Marks);

        // Completed quests are at the top, and each click collects the rewards of one of them.
        string[] done = ["firstLoaves", "neighbourOrders"];
        foreach (string quest in done)
            App.Await(new DoTask { quest = quest }.WaitForServerApprove());
        App.Frames(2);
        Assert.Equal((null, true), Marks);
        OpenJournal();
        int money = Inventory.InstanceReadonly.money;
        StoryItemView[] ready = [.. ((StoryScreen)Top).Items.Take(done.Length)];
        Assert.Equal(done.Order(), ready.Select(item => item.Quest!.data.assetName).Order());
        foreach (var position in ready.Select(item => App.Center(item.CompleteButton.Rect)).ToArray())
        {
            App.Click(position);
            App.Advance(.4f);
        }
        App.Until(() => Inventory.InstanceReadonly.money == money + 140);
        App.Advance(4);
        Assert.DoesNotContain(((StoryScreen)Top).Items, item => done.Contains(item.Quest!.data.assetName));

        App.Click(Find("dailyBasket").ShowButton.Rect);
        App.Until(() => Top is DailyQuestScreen);
        App.Advance(1);
        App.Await(new DoTask { quest = "dailyBasket" }.WaitForServerApprove());
        money = Inventory.InstanceReadonly.money;
        App.Click(((DailyQuestScreen)Top).CompleteQuestsButton.Rect);
        App.Advance(1);
        Assert.Equal(money + 120, Inventory.InstanceReadonly.money);
    }

    /// <summary>The tasks of a chapter wait until the previous chapter is completed, even if the player has reached their level.</summary>
    /// <param name="chapter">The number of completed chapters.</param>
    /// <param name="level">The level of the player.</param>
    /// <param name="next">The level at which the journal promises more tasks, or null if it promises none.</param>
    [Theory]
    [InlineData(1, 9, null), InlineData(2, 9, 10), InlineData(4, 18, 19)]
    public void JournalPromisesOnlyTasksThatANewLevelBrings(int chapter, int level, int? next)
    {
        var openings = StoriesData.Instance!.chapters.Select(chapter => chapter.opening!).ToArray();
        var later = openings.Where((opening, index) => index > chapter || opening.minlevel > level).ToArray();
        Game.RestartLater(Duration.Zero, wallet => wallet.level = level, quests: quests => Array.ForEach(later, opening => quests.completed.Remove(opening)));
        App.Await(new BeginChapter { chapter = chapter }.WaitForServerApprove());
        App.Await(ScreenController.Screen<StoryScreen>().Show());
        var promise = Top.Object.AllBelow<Label>().ToArray().SingleOrDefault(label => label.Object.IsLive && label.Text.Contains("more tasks"));
        Assert.Equal(next == null ? null : $"You'll get more tasks at level {next}.", promise?.Text);
    }

    [Fact]
    public void NewLevelBringsNewTasksWithoutARestart()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 6;
            wallet.experience = wallet.MaxExperienceAtCurrentLevel;
        });
        App.Until(() => Top is LevelUpScreen { Locked: false });
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(1);
        Assert.Contains(QuestsData.Instance.Quests.OfType<StoryQuestData>(), quest => quest.minlevel == 7 && QuestSystem.Running(quest));
    }

    /// <summary>The player completes a daily quest, but collects its reward only after the next day has begun.</summary>
    [Fact]
    public void YesterdaysDailyQuestIsRewardedAndTodaysStarts()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 6);
        App.Await(new Stories.UnlockRequest().WaitForServerApprove());
        foreach (string quest in (string[])["dailyBasket", "firstLoaves"])
            App.Await(new DoTask { quest = quest }.WaitForServerApprove());
        // Frees the id of another quest. The daily quest must keep its own id when it starts again.
        App.Await(
            new Quests.CompleteQuest { questId = Quests.InstanceReadonly.progress.Values.Single(quest => quest.data.assetName == "firstLoaves").questId }
                .WaitForServerApprove());
        Game.RestartLater(Duration.Days(1));
        App.Await(new FillOrder().WaitForServerApprove());
        OpenJournal();
        int money = FakeInventory.Money;
        var basket = Find("dailyBasket");
        App.Click(basket.CompleteButton.Rect);
        App.Until(() => DropSystem.Active);
        App.Advance(4);
        Assert.Equal(money + 120, FakeInventory.Money);
        Assert.Equal(1, Find("dailyBasket").Quest!.progress!.GetProgress());
    }

    [Fact]
    public void CompletedDailyQuestReturnsTheNextDayWithoutARestart()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 6);
        App.Await(new Stories.UnlockRequest().WaitForServerApprove());
        App.Await(new DoTask { quest = "dailyBasket" }.WaitForServerApprove());
        App.Await(new Quests.CompleteQuest { questId = FindDaily().Single().questId }.WaitForServerApprove());
        App.Advance(1);
        Assert.Empty(FindDaily());
        Game.GoTo(GameTime.time + Duration.Days(1));
        App.Advance(1);
        Assert.Single(FindDaily());

        static IEnumerable<QuestProgress> FindDaily() => Quests.InstanceReadonly.progress.Values.Where(quest => quest.data.assetName == "dailyBasket");
    }

    /// <summary>Quests and orders show the experience that they give. At the highest level, the player can't use experience any more.</summary>
    /// <param name="level">The player's level. 40 is the highest.</param>
    /// <param name="isPromised">Whether the journal and the order board show experience.</param>
    [Theory]
    [InlineData(39, true), InlineData(40, false)]
    public void ExperienceIsShownOnlyBelowTheHighestLevel(int level, bool isPromised)
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 6);
        App.Await(new Stories.UnlockRequest().WaitForServerApprove());
        Inventory.InstanceReadonly.level = level;
        OpenJournal();
        Assert.Equal(isPromised, Promises(Find("dailyBasket")));
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Await(ScreenController.Screen<OrderBoardScreen>().Show());
        Assert.Equal(isPromised, Promises(((OrderBoardScreen)Top).Details));

        static bool Promises(Component card) =>
            card.Object.AllBelow<ItemStackView>().ToArray().Any(view => view.Object.IsLive && view.Data.stackType == StackType.Experience);
    }

    /// <summary>A click on the quest's icon starts a scenario. Then a screen shows the tasks of the quest.</summary>
    [Fact]
    public void QuestStartsWithAScenarioAndShowsItsTasks()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 9);
        App.Advance(1);
        App.Click(MainScreen.Instance!.QuestList.Object.GetBelow<QuestIconView>()!.Rect);
        Game.SkipScene();
        App.Until(() => Top is QuestScreen);
        App.Advance(1);
        Assert.Contains(Quests.InstanceReadonly.progress.Values, quest => quest.data.assetName == "dogTracks");
        App.Click(((QuestScreen)Top).OkButton.Rect);
        // The panel of the cows opens, with a popup about the quest.
        App.Until(() => Top is AnimalsScreen && QuestPopupView.Instance!.Quest != null);
        App.Advance(1);
        App.Await(ScreenController.Instance.CloseAllScreens());

        // When the task is done, the scenario at the end of the quest starts automatically.
        App.Await(new DoTask { quest = "dogTracks" }.WaitForServerApprove());
        Game.SkipScene();
        App.Until(() => Top is QuestScreen);
        App.Advance(1);
        // A click beside the button doesn't collect the rewards.
        App.Click(new Vector2(640, 600));
        App.Advance(1);
        App.Click(((QuestScreen)Top).OkButton.Rect);
        App.Until(() => DropSystem.Active, 3);
    }

    /// <summary>The saved game is older than the story, so several chapters could start at once. Each waits until the previous one is completed.</summary>
    [Fact]
    public void MissedChaptersStartOneAfterAnother()
    {
        var openings = StoriesData.Instance!.chapters.Select(chapter => chapter.opening!).ToArray();
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 20, quests: quests => Array.ForEach(openings, opening => quests.completed.Remove(opening)));
        for (int told = 1; told <= 2; told++)
        {
            Game.SkipScene();
            App.Until(() => Top is QuestScreen { active: true });
            App.Advance(1);
            // The button leads to the tasks of the chapter.
            App.Click(((QuestScreen)Top).OkButton.Rect);
            App.Until(() => Top is StoryScreen);
            Top.Close();
            App.Advance(5);
            Assert.Empty(Scenario.Active);
            Assert.Equal(told, openings.Count(Quests.InstanceReadonly.IsCompleted));
            // The next chapter doesn't start before the player has all story points of this one.
            OpenJournal();
            Top.Close();
            App.Advance(3);
            Assert.Empty(Scenario.Active);
            new QuestPlayer(App).Give(ItemStack.Currency(CurrencyType.StoryPoints, Stories.InstanceReadonly.chapterData.storyPointsToComplete));
            App.Click(MainScreen.Instance!.Object.GetBelow<JournalButton>()!.Object.Children[0]);
            Game.SkipScene();
            App.Until(() => Stories.InstanceReadonly.currentChapter == told);
            App.Await(ScreenController.Instance.CloseAllScreens());
        }
    }

    /// <summary>After a scenario, a screen shows its quest. A tutorial that starts before this screen is closed would point at something behind it.</summary>
    [Fact]
    public void TutorialWaitsUntilTheScreenAfterAScenarioIsClosed()
    {
        App.Await(new ForgetTutorial { id = TutorialId.BuildDecor }.WaitForServerApprove());
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 2, quests: quests => quests.completed.Remove(StoriesData.Instance!.chapters[0].opening!));
        App.Until(() => Scenario.IsLetterboxActive);
        TutorialSystem.Start(TutorialId.BuildDecor, async () => await TutorialSteps.AnyTap()).Forget();
        Game.SkipScene();
        App.Until(() => Top is QuestScreen { active: true });
        App.Advance(1);
        Assert.False(TutorialSystem.active);
        Top.Close();
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.BuildDecor), 3);
    }

    /// <summary>While a quest plays its scenario, no tutorial can start. This quest ends at this moment, because another device has completed it.</summary>
    [Fact]
    public void TutorialsCanStartAfterAQuestWasInterrupted()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 9);
        var quest = GameData.All<CityBuildingEntityQuestData>().Single(quest => quest.assetName == "dogTracks");
        App.Await(new Quests.StartQuest { quest = quest }.WaitForServerApprove());
        App.Await(new DoTask { quest = "dogTracks" }.WaitForServerApprove());
        AutoScreenSystem.TryShowScreens().Forget();
        App.Until(() => Scenario.IsLetterboxActive);
        Assert.Equal(TutorialSystem.Result.Failed, StartTutorial());
        App.Await(new Quests.CompleteQuest { questId = Quests.InstanceReadonly.Find(quest)!.questId }.WaitForServerApprove());
        Game.SkipScene();
        Assert.Equal(TutorialSystem.Result.Finished, StartTutorial());

        TutorialSystem.Result StartTutorial() => App.Await(TutorialSystem.Start(() => Task.CompletedTask));
    }

    [Fact]
    public void InterruptedScenarioStartsAgainAfterARestart()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 2, quests: quests => quests.completed.Clear());
        App.Until(() => Scenario.IsLetterboxActive);
        var story = Scenario.Active.Single();
        App.Advance(3);

        Game.RestartLater(Duration.Zero);
        App.Until(() => Scenario.IsLetterboxActive);
        Assert.Equal(story, Scenario.Active.Single());
        App.Advance(1);
        App.Press(Key.Escape);
        // The scenario is over, but the game restarts before the screen with the quest opens.
        App.Until(() => Scenario.Active.Count == 0);
        App.Advance(.08f);

        Game.RestartLater(Duration.Zero);
        Game.SkipScene();
        App.Until(() => Top is QuestScreen { active: true });
        Top.Close();
        App.Advance(1);

        Game.RestartLater(Duration.Zero);
        App.Advance(3);
        Assert.Empty(Scenario.Active);
    }

    /// <summary>Quests can also wait at buildings on the farm. A click on one starts the quest first, even if something is ready to collect.</summary>
    [Fact]
    public void ClickOnTheSignOfABuildingStartsItsQuest()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 9);
        var pen = GameScenePlayerMap.Get()!.PlayerEntities.OfType<AnimalsEntityBehaviour>().First();
        var offered = GameData.All<CityBuildingEntityQuestData>().Single(quest => quest.assetName == "dogTracks");
        using var waiting = new EntityClientQuestBehavior(
            new BuildingEntityQuestData { itemId = offered.itemId, activateEntity = (BuildingData)pen.Data, characters = offered.characters },
            null);
        EventManager.Instance.Dispatch(new AutoStartClientQuestBehaviour.CanStartEvent(waiting));
        App.Advance(1);
        App.Click(pen.ui.GetEntityTooltip<EntityActiveQuestTooltip>()!.Object.GetBelow<Pin>()!.Rect);
        App.Until(() => Quests.InstanceReadonly.Find(offered) != null);
        Assert.IsType<MainScreen>(Top);

        waiting.UpdateProgress(Quests.InstanceReadonly.Find(offered));
        Quests.InstanceReadonly.NotifyChanges();
        App.Advance(1);
        Assert.Null(pen.ui.GetEntityTooltip<EntityActiveQuestTooltip>());
    }

    /// <summary>While the house is hidden by its scaffolding, the sign of the quest is hidden, too.</summary>
    [Fact]
    public void QuestSignAppearsWhenTheScaffoldingIsGone()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 9, build: city =>
        {
            var site = city.slots.Values.OfType<PlayerCitySlotBuilding>().Single(slot => slot.data?.buildingType == CityBuildingType.FarmHouse);
            (site.level, site.stepTime) = (1, Timestamp.Now);
        });
        var house = GameScenePlayerCity.Get()!.GetSlot<FarmMainHouseBehaviour>()!;
        Assert.Null(house.ui.GetEntityTooltip<EntityActiveQuestTooltip>());
        house.Tap();
        App.Advance(4);
        // Moves the camera to the house, so that no button of the main screen covers the sign.
        WorldController.Instance!.CameraController.SetCameraPosition(house.Object.WorldPosition);
        App.Advance(.5f);
        App.Click(house.ui.GetEntityTooltip<EntityActiveQuestTooltip>()!.Object.GetBelow<Pin>()!.Rect);
        App.Until(() => Scenario.Active.Count > 0);
    }

    /// <summary>What the journal's button shows: the number of new quests, or null, and whether a quest can be completed.</summary>
    static (string? New, bool IsDone) Marks
    {
        get
        {
            var button = MainScreen.Instance!.Part<JournalButton>().Object;
            return (button.GetBelow<Badge>()?.Text, button.GetBelow<NotifyMark>() != null);
        }
    }

    void OpenJournal()
    {
        App.Click(MainScreen.Instance!.Object.GetBelow<JournalButton>()!.Object.Children[0]);
        Assert.Contains(SoundEmitters.Runtime, emitter => emitter.ClipGUID == "tap");
        App.Until(() => Top is StoryScreen { active: true });
        App.Advance(1);
    }

    /// <summary>Returns the entry of a quest in the journal, and scrolls to it.</summary>
    StoryItemView Find(string quest)
    {
        var found = ((StoryScreen)Top).Items.Single(item => item.Quest!.data.assetName == quest);
        found.Object.GetAbove<ScrollView>()!.ScrollTo(found.Rect);
        App.Advance(.5f);
        return found;
    }

    sealed class BeginChapter : Module<Stories>.Request
    {
        public int chapter;

        protected override void Process(Stories story) => story.currentChapter = chapter;
    }

    sealed class FillOrder : Module<Quests>.Request
    {
        protected override void Process(Quests quests) => Module.DispatchServerEvent(new Quests.QuestTriggerEvent(Quests.QuestTrigger.OrderCompleted));
    }

    sealed class DoTask : Module<Quests>.Request
    {
        public string quest = "";

        protected override void Process(Quests quests) => quests.progress.Values.Single(running => running.data.assetName == quest).ForceReachTargetValue();
    }
}
