using Corvane.Gui.Story;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the chapters of the story. A chapter begins with a quest that plays a scenario, and waits until the previous chapter is completed.</summary>
public sealed class ChapterTests : GameTests
{
    /// <summary>The quests with which the chapters begin, in their order.</summary>
    static CityBuildingEntityQuestData[] Openings => [.. StoriesData.Instance!.chapters.Select(chapter => chapter.opening!)];

    /// <summary>The tasks of a chapter wait for the previous chapter, even if the player has reached their level.</summary>
    /// <param name="chapter">The number of completed chapters.</param>
    /// <param name="level">The level of the player.</param>
    /// <param name="next">The level at which the journal promises more tasks, or null if it promises none.</param>
    [Theory]
    [InlineData(1, 9, null), InlineData(2, 9, 10), InlineData(4, 18, 19)]
    public void JournalPromisesOnlyTasksThatANewLevelBrings(int chapter, int level, int? next)
    {
        RestartBefore(level, [.. Openings.Where((opening, index) => index > chapter || opening.minlevel > level)]);
        App.Await(new SetChapter { chapter = chapter }.WaitForServerApprove());
        App.Await(ScreenController.Screen<StoryScreen>().Show());
        var promise = Top.Object.AllBelow<Label>().ToArray().SingleOrDefault(label => label.Object.IsLive && label.Text.Contains("more tasks"));
        Assert.Equal(next == null ? null : $"You'll get more tasks at level {next}.", promise?.Text);
    }

    /// <summary>The saved game is older than the story, so several chapters could start at once. Each waits until the previous one is completed.</summary>
    [Fact]
    public void MissedChaptersStartOneAfterAnother()
    {
        RestartBefore(level: 20, Openings);
        for (int begun = 1; begun <= 2; begun++)
        {
            WatchOpening();
            App.Advance(5);
            Assert.Empty(Scenario.Active);
            Assert.Equal(begun, Openings.Count(Quests.InstanceReadonly.IsCompleted));
            // The next chapter doesn't start before the player has all story points of this one.
            App.OpenJournal();
            Top.Close();
            App.Advance(3);
            Assert.Empty(Scenario.Active);
            CompleteChapter();
            Assert.Equal(begun, Stories.InstanceReadonly.currentChapter);
        }
    }

    [Fact]
    public void InterruptedOpeningStartsAgainAfterARestart()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 2, quests: quests => quests.completed.Clear());
        App.Until(() => Scenario.IsLetterboxActive);
        var scenario = Scenario.Active.Single();
        App.Advance(3);

        Game.RestartLater(Duration.Zero);
        App.Until(() => Scenario.IsLetterboxActive);
        Assert.Equal(scenario, Scenario.Active.Single());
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

    /// <summary>After the scenario, a screen shows the chapter. A tutorial that starts before that screen closes would point at something behind it.</summary>
    [Fact]
    public void TutorialWaitsUntilTheScreenAfterTheOpeningIsClosed()
    {
        App.Await(new ForgetTutorial { id = TutorialId.BuildDecor }.WaitForServerApprove());
        RestartBefore(level: 2, Openings[0]);
        App.Until(() => Scenario.IsLetterboxActive);
        TutorialSystem.Start(TutorialId.BuildDecor, async () => await TutorialSteps.AnyTap()).Forget();
        Game.SkipScene();
        WaitFor<QuestScreen>();
        Assert.False(TutorialSystem.active);
        Top.Close();
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.BuildDecor), 3);
    }

    /// <summary>Skips the scenario of a chapter, and closes the screens that follow it.</summary>
    void WatchOpening()
    {
        Game.SkipScene();
        // The button leads to the tasks of the chapter.
        App.Click(WaitFor<QuestScreen>().OkButton.Rect);
        App.Until(() => Top is StoryScreen);
        Top.Close();
    }

    /// <summary>Gives the player all story points of the current chapter, and completes it in the journal.</summary>
    void CompleteChapter()
    {
        int chapter = Stories.InstanceReadonly.currentChapter;
        new QuestPlayer(App).Give(ItemStack.Currency(CurrencyType.StoryPoints, Stories.InstanceReadonly.chapterData.storyPointsToComplete));
        App.Click(MainScreen.Instance!.Object.GetBelow<JournalButton>()!.Object.Children[0]);
        Game.SkipScene();
        App.Until(() => Stories.InstanceReadonly.currentChapter == chapter + 1);
        App.Await(ScreenController.Instance.CloseAllScreens());
    }

    /// <summary>Restarts the game for a player who hasn't seen the beginnings of these chapters.</summary>
    void RestartBefore(int level, params CityBuildingEntityQuestData[] openings) =>
        Game.RestartLater(Duration.Zero, wallet => wallet.level = level, quests: quests =>
        {
            foreach (var opening in openings)
                quests.completed.Remove(opening);
        });

    sealed class SetChapter : Module<Stories>.Request
    {
        public int chapter;

        protected override void Process(Stories story) => story.currentChapter = chapter;
    }
}
