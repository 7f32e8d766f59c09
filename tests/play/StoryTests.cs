using Corvane.Gui.Story;
using Corvane.Modules;

namespace Corvane.Play;

/// <summary>Plays in a real window: completes a quest, and with it the first chapter of the story.</summary>
public sealed class StoryTests : IDisposable
{
    readonly PlayedFarm _farm = new("story");

    PlayedWindow Game => _farm.Window;

    [Fact]
    public void PlayerCompletesAQuestAndTheFirstChapter()
    {
        // The player is at level 9 and has almost enough story points for the first chapter.
        _farm.RestartLater(minutes: 0, "story.json");
        StartQuest();
        CompleteQuestInJournal();
        // The quest's story points complete the first chapter, so the scenario at the end of the chapter starts.
        WaitForScenario();
        ClickThroughScenario();
        _farm.TakePicture("chest");
        Assert.Equal(1, Game.AskNumber(() => Stories.InstanceReadonly.currentChapter));
        Assert.True(Game.Is(() => GameSceneLanterns.Get()!.IsLit(0)));
    }

    public void Dispose() => _farm.Dispose();

    /// <summary>Clicks the quest's icon, which starts a scenario that explains the quest. The game then leads the player to the pen.</summary>
    void StartQuest()
    {
        Game.Click(() => MainScreen.Instance!.QuestList.Object.GetBelow<QuestIconView>());
        WaitForScenario();
        _farm.TakePicture("scene");
        ClickThroughScenario();
        _farm.TakePicture("quest");
        Game.Click(() => ((QuestScreen)Screens.Top!).OkButton);
        Game.WaitUntil(() => Screens.Top is AnimalsScreen);
        _farm.TakePicture("cows");
        _farm.ClosePanel();
    }

    void CompleteQuestInJournal()
    {
        Game.Click(() => MainScreen.Instance!.Object.GetBelow<JournalButton>());
        Game.Find(() => Screens.Part<StoryItemView>()?.CompleteButton);
        _farm.TakePicture("journal");
        Game.Click(() => Screens.Part<StoryItemView>()?.CompleteButton);
    }

    void WaitForScenario() => Game.WaitUntil(() => Screens.IsScenarioRunning && TutorialBehaviour.Instance.WaitsForAnyTap);

    /// <summary>Clicks through a scenario until another screen opens or the first chapter is complete.</summary>
    void ClickThroughScenario()
    {
        const int MostClicks = 100;
        var belowFigures = (640, 600);
        for (int clicks = 0; Game.Is(() => CanContinue()); clicks++)
        {
            Assert.True(clicks < MostClicks, "The scenario doesn't end.");
            Game.Click(belowFigures);
        }
    }

    /// <summary>Returns whether the scenario isn't over, or no other screen has opened after it yet. Runs in the game's process.</summary>
    static bool CanContinue()
    {
        bool isScreenChanging = Screens.Top is null;
        // When the chapter is complete, the main screen may stay open. Before that, it only appears for a moment.
        bool isBetweenScreens = Screens.Top is MainScreen && Stories.InstanceReadonly.currentChapter == 0;
        return Screens.IsScenarioRunning || isScreenChanging || isBetweenScreens;
    }
}
