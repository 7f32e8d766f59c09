using Corvane.Gui.Story;
using Corvane.Modules;

namespace Corvane.Play;

/// <summary>Plays in a real window: completes a quest, and with it the first chapter of the story.</summary>
public sealed class StoryTests
{
    [Fact]
    public void PlayerCompletesAQuestAndTheFirstChapter()
    {
        using var farm = new PlayedFarm("story");
        var game = farm.Window;
        farm.RestartLater(0, "story.json");

        // The quest's icon on the main screen starts a scenario that explains the quest. The game then leads the player to the pen.
        game.Click(() => MainScreen.Instance!.QuestList.Object.GetBelow<QuestIconView>());
        game.WaitUntil(() => Screens.IsScenarioRunning && TutorialBehaviour.Instance.WaitsForAnyTap);
        farm.TakePicture("scene");
        Listen(farm);
        farm.TakePicture("quest");
        game.Click(() => ((QuestScreen)Screens.Top!).OkButton);
        game.WaitUntil(() => Screens.Top is AnimalsScreen);
        farm.TakePicture("cows");
        farm.ClosePanel();

        game.Click(() => MainScreen.Instance!.Object.GetBelow<JournalButton>());
        game.Find(() => Screens.Part<StoryItemView>()?.CompleteButton);
        farm.TakePicture("journal");
        game.Click(() => Screens.Part<StoryItemView>()?.CompleteButton);
        // The quest's story points complete the first chapter, so the scenario at the end of the chapter starts.
        game.WaitUntil(() => Screens.IsScenarioRunning && TutorialBehaviour.Instance.WaitsForAnyTap);
        Listen(farm);
        farm.TakePicture("chest");
        Assert.Equal("1", game.Ask(() => Stories.InstanceReadonly.currentChapter));
        Assert.True(game.Is(() => GameSceneLanterns.Get()!.IsLit(0)));
    }

    /// <summary>Clicks through a scenario until another screen opens or the first chapter is complete.</summary>
    static void Listen(PlayedFarm farm)
    {
        for (int i = 0; farm.Window.Is(() => CanContinue()); i++)
        {
            Assert.True(i < 100, "The scenario doesn't end.");
            farm.Window.Click((640, 600));
        }

        static bool CanContinue() =>
            Screens.IsScenarioRunning || Screens.Top is null || Screens.Top is MainScreen && Stories.InstanceReadonly.currentChapter == 0;
    }
}
