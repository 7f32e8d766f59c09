using Corvane.Gui.Story;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Quests as a player meets them: in the journal, on the main screen and over the town.</summary>
public sealed class QuestTests : GameTests
{
    [Fact]
    public void TheJournalLeadsToTheTasksAndPaysForThem()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 6);
        App.Await(new Stories.UnlockRequest().WaitForServerApprove());

        // Who wants a house leads to its lot.
        OpenJournal();
        Assert.Contains(Top.Object.AllBelow<Label>().ToArray(), label => label.Text == "You'll get more tasks at level 7.");
        App.Click(Find("lilyMovesIn").ShowButton.Rect);
        App.Until(() => Top is CityBuildingScreen);
        App.Advance(1);
        App.Await(ScreenController.Instance.CloseAllScreens());

        // What is done comes first, and one click after the other collects it.
        string[] done = ["firstLoaves", "neighbourOrders"];
        foreach (string quest in done)
            App.Await(new DoTask { quest = quest }.WaitForServerApprove());
        OpenJournal();
        int money = Inventory.InstanceReadonly.money;
        StoryItemView[] ready = [.. ((StoryScreen)Top).Items.Take(done.Length)];
        Assert.Equal(done.Order(), ready.Select(item => item.Quest!.data.assetName).Order());
        foreach (var place in ready.Select(item => App.Center(item.CompleteButton.Rect)).ToArray())
        {
            App.Click(place);
            App.Advance(.4f);
        }
        App.Until(() => Inventory.InstanceReadonly.money == money + 140);
        App.Advance(4);
        Assert.DoesNotContain(((StoryScreen)Top).Items, item => done.Contains(item.Quest!.data.assetName));

        App.Click(Find("dailyBasket").ShowButton.Rect);
        App.Until(() => Top is DailyQuestScreen);
        App.Advance(1);
    }

    /// <summary>Where midnight is in the afternoon, hardly anybody would get it otherwise.</summary>
    [Fact]
    public void ABasketThatWasFilledYesterdayIsPaidAndTodaysBegins()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 6);
        App.Await(new Stories.UnlockRequest().WaitForServerApprove());
        foreach (string quest in (string[])["dailyBasket", "firstLoaves"])
            App.Await(new DoTask { quest = quest }.WaitForServerApprove());
        // What began before the basket may end before it, and leaves its number free.
        App.Await(new Quests.CompleteQuest { questId = Quests.InstanceReadonly.progress.Values.Single(quest => quest.data.assetName == "firstLoaves").questId }.WaitForServerApprove());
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

    /// <summary>At the highest level it counts no more.</summary>
    [Theory]
    [InlineData(39, true), InlineData(40, false)]
    public void ExperienceIsPromisedToWhoCanStillGrow(int level, bool isPromised)
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 6);
        App.Await(new Stories.UnlockRequest().WaitForServerApprove());
        Inventory.InstanceReadonly.level = level;
        OpenJournal();
        Assert.Equal(isPromised, Promises(Find("dailyBasket")));
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Await(ScreenController.Screen<OrderBoardScreen>().Show());
        Assert.Equal(isPromised, Promises(((OrderBoardScreen)Top).Details));

        static bool Promises(Component card) => card.Object.AllBelow<ItemStackView>().ToArray().Any(view => view.Object.IsLive && view.Data.stackType == StackType.Experience);
    }

    /// <summary>Lisa waits on the main screen. She tells a story, and then what is to be done for it.</summary>
    [Fact]
    public void SomebodyTellsOfAQuestBeforeItBegins()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 9);
        App.Advance(1);
        App.Click(MainScreen.Instance!.QuestList.Object.GetBelow<QuestIconView>()!.Rect);
        Game.SkipScene();
        App.Until(() => Top is QuestScreen);
        App.Advance(1);
        Assert.Contains(Quests.InstanceReadonly.progress.Values, quest => quest.data.assetName == "dogTracks");
        App.Click(((QuestScreen)Top).OkButton.Rect);
        // The cows are shown, and a note reminds of why.
        App.Until(() => Top is AnimalsScreen && QuestPopupView.Instance!.Quest != null);
        App.Advance(1);
        App.Await(ScreenController.Instance.CloseAllScreens());

        // When it is done, she comes by herself to thank for it.
        App.Await(new DoTask { quest = "dogTracks" }.WaitForServerApprove());
        Game.SkipScene();
        App.Until(() => Top is QuestScreen);
        App.Advance(1);
        // Nothing is paid by a click on the paper, where no button is.
        App.Click(new Vector2(640, 600));
        App.Advance(1);
        App.Click(((QuestScreen)Top).OkButton.Rect);
        App.Until(() => DropSystem.Active, 3);
    }

    /// <summary>Their farm is older than the story, so five chapters could open at once. Each waits until the one before is told.</summary>
    [Fact]
    public void WhoeverHasMissedSeveralStoriesIsToldOneAtATime()
    {
        var openings = StoriesData.Instance!.chapters.Select(chapter => chapter.opening!).ToArray();
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 20, quests: quests => Array.ForEach(openings, opening => quests.completed.Remove(opening)));
        for (int told = 1; told <= 2; told++)
        {
            Game.SkipScene();
            App.Until(() => Top is QuestScreen { active: true });
            App.Advance(1);
            // Who tells it leads to the chapter's tasks.
            App.Click(((QuestScreen)Top).OkButton.Rect);
            App.Until(() => Top is StoryScreen);
            Top.Close();
            App.Advance(5);
            Assert.Empty(Scenario.Active);
            Assert.Equal(told, openings.Count(Quests.InstanceReadonly.IsCompleted));
            // They play on, until the last light of the chapter comes.
            OpenJournal();
            Top.Close();
            App.Advance(3);
            Assert.Empty(Scenario.Active);
            new Volunteer(App).Give(ItemStack.Currency(CurrencyType.StoryPoints, Stories.InstanceReadonly.chapterData.storyPointsToComplete));
            App.Click(MainScreen.Instance!.Object.GetBelow<JournalButton>()!.Object.Children[0]);
            Game.SkipScene();
            App.Until(() => Stories.InstanceReadonly.currentChapter == told);
            App.Await(ScreenController.Instance.CloseAllScreens());
        }
    }

    /// <summary>It would point at what the window covers.</summary>
    [Fact]
    public void ALessonWaitsUntilTheWindowAfterASceneIsClosed()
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

    [Fact]
    public void WhoeverLeavesInTheMiddleOfAStoryHearsItAgain()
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
        // Just before its last words.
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

    /// <summary>Somebody can wait at a field as well as at a house. What is ripe there gives way to them.</summary>
    [Fact]
    public void WhoeverTapsABuildingWhereSomebodyWaitsHearsOfTheirQuest()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 9);
        var pen = GameScenePlayerMap.Get()!.PlayerEntities.OfType<AnimalsEntityBehaviour>().First();
        var offered = GameData.All<CityBuildingEntityQuestData>().Single(quest => quest.assetName == "dogTracks");
        using var waiting = new EntityClientQuestBehavior(new BuildingEntityQuestData { itemId = offered.itemId, activateEntity = (BuildingData)pen.Data, characters = offered.characters }, null);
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

    /// <summary>Until then nobody finds the door.</summary>
    [Fact]
    public void WhoeverWaitsAtAHouseIsSeenAsSoonAsItsScaffoldingIsGone()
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
        // Away from the buttons at the edge.
        WorldController.Instance!.CameraController.SetCameraPosition(house.Object.WorldPosition);
        App.Advance(.5f);
        App.Click(house.ui.GetEntityTooltip<EntityActiveQuestTooltip>()!.Object.GetBelow<Pin>()!.Rect);
        App.Until(() => Scenario.Active.Count > 0);
    }

    void OpenJournal()
    {
        App.Click(MainScreen.Instance!.Object.GetBelow<JournalButton>()!.Object.Children[0]);
        Assert.Contains(SoundEmitters.Runtime, emitter => emitter.ClipGUID == "tap");
        App.Until(() => Top is StoryScreen { active: true });
        App.Advance(1);
    }

    /// <summary>Also those below the others.</summary>
    StoryItemView Find(string quest)
    {
        var found = ((StoryScreen)Top).Items.Single(item => item.Quest!.data.assetName == quest);
        found.Object.GetAbove<ScrollView>()!.ScrollTo(found.Rect);
        App.Advance(.5f);
        return found;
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
