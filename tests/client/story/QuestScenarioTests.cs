using Corvane.Gui.Story;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests a quest that plays a scenario at its start and another one at its end. Its only task is to collect milk.</summary>
public sealed class QuestScenarioTests : GameTests
{
    const string QuestName = "dogTracks";

    /// <summary>Starts the game for a player who has reached the level of the quest.</summary>
    public QuestScenarioTests() => Game.RestartLater(Duration.Zero, wallet => wallet.level = 9);

    static QuestProgress? RunningQuest => Quests.InstanceReadonly.progress.Values.SingleOrDefault(quest => quest.data.assetName == QuestName);

    [Fact]
    public void QuestStartsWithAScenarioAndShowsItsTasks()
    {
        var introduction = StartQuest();
        Assert.NotNull(RunningQuest);

        // The button leads to the panel of the cows, which opens with a popup about the quest.
        App.Click(introduction.OkButton.Rect);
        App.Until(() => Top is AnimalsScreen && QuestPopupView.Instance!.Quest != null);
    }

    [Fact]
    public void CompletedQuestPlaysAScenarioAndGivesItsRewards()
    {
        App.Click(StartQuest().OkButton.Rect);
        App.Until(() => Top is AnimalsScreen && QuestPopupView.Instance!.Quest != null);
        App.Advance(1);
        App.Await(ScreenController.Instance.CloseAllScreens());
        // When the task is done, the scenario at the end of the quest starts automatically.
        App.CompleteTasks(QuestName);
        Game.SkipScene();
        WaitFor<QuestScreen>();
        // A click beside the button doesn't collect the rewards.
        var besideButton = new Vector2(640, 600);
        App.Click(besideButton);
        App.Advance(1);
        App.Click(((QuestScreen)Top).OkButton.Rect);
        // The rewards fly to their counters.
        App.Until(() => DropSystem.Active, limit: 3);
    }

    /// <summary>While a quest plays its scenario, no tutorial can start. This quest ends at this moment, because another device has completed it.</summary>
    [Fact]
    public void TutorialsCanStartAfterAQuestWasInterrupted()
    {
        var quest = GameData.All<CityBuildingEntityQuestData>().Single(quest => quest.assetName == QuestName);
        App.Await(new Quests.StartQuest { quest = quest }.WaitForServerApprove());
        App.CompleteTasks(QuestName);
        AutoScreenSystem.TryShowScreens().Forget();
        App.Until(() => Scenario.IsLetterboxActive);
        Assert.Equal(TutorialSystem.Result.Failed, StartTutorial());

        App.Await(new Quests.CompleteQuest { questId = RunningQuest!.questId }.WaitForServerApprove());
        Game.SkipScene();
        Assert.Equal(TutorialSystem.Result.Finished, StartTutorial());

        TutorialSystem.Result StartTutorial() => App.Await(TutorialSystem.Start(() => Task.CompletedTask));
    }

    /// <summary>Starts the quest with its icon on the main screen, and skips the first scenario.</summary>
    QuestScreen StartQuest()
    {
        App.Advance(1);
        App.Click(MainScreen.Instance!.QuestList.Object.GetBelow<QuestIconView>()!.Rect);
        Game.SkipScene();
        return WaitFor<QuestScreen>();
    }
}
