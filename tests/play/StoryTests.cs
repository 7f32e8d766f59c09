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
        game.WaitUntil(() => Farm.IsScenarioRunning && TutorialBehaviour.Instance.WaitsForAnyTap);
        farm.TakePicture("scene");
        Listen(farm);
        farm.TakePicture("quest");
        game.Click(() => ((QuestScreen)Farm.Top!).OkButton);
        game.WaitUntil(() => Farm.Top is AnimalsScreen);
        farm.TakePicture("cows");
        farm.ClosePanel();

        game.Click(() => MainScreen.Instance!.Object.GetBelow<JournalButton>());
        game.Find(() => Farm.Part<StoryItemView>()?.CompleteButton);
        farm.TakePicture("journal");
        game.Click(() => Farm.Part<StoryItemView>()?.CompleteButton);
        // The quest's story points complete the first chapter, so the scenario at the end of the chapter starts.
        game.WaitUntil(() => Farm.IsScenarioRunning && TutorialBehaviour.Instance.WaitsForAnyTap);
        Listen(farm);
        farm.TakePicture("chest");
        Assert.Equal("1", game.Ask(() => Stories.InstanceReadonly.currentChapter));
        Assert.Equal(bool.TrueString, game.Ask(() => GameSceneLanterns.Get()!.IsLit(0)));
    }

    /// <summary>Clicks through a scenario until another screen opens or the first chapter is complete.</summary>
    static void Listen(PlayedFarm farm)
    {
        for (int i = 0;
            farm.Window.Ask(() =>
                Farm.IsScenarioRunning || Farm.Top is null || Farm.Top is MainScreen && Stories.InstanceReadonly.currentChapter == 0) == bool.TrueString;
            i++)
        {
            Assert.True(i < 100, "The scenario doesn't end.");
            farm.Window.Click((640, 600));
        }
    }
}
