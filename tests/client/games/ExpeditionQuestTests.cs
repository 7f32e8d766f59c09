using Corvane.Gui.Games;

namespace Corvane.Client.Tests;

/// <summary>Tests how the quests of the expedition upriver start, appear in the logbook and are rewarded.</summary>
/// <remarks>The quests and tasks, such as <c>CampQuest</c> and <c>Tent</c>, are constants of the base class.</remarks>
public sealed class ExpeditionQuestTests : UpriverTests
{
    [Fact]
    public void FirstQuestStartsWithItsScenarioAndAppearsInTheLogbook()
    {
        StartExpedition();
        Assert.Equal(NodeState.InProgress, GetState(CampQuest));

        foreach (var grass in FirstGrass)
            Clear(grass);
        App.Advance(1);
        Assert.Equal(NodeState.Completed, GetState(Grass));

        // Only the task that isn't completed, the tent, has a button that shows the player where to go.
        Assert.Equal([false, true], OpenLogbook().Select(task => task.ShowButton.Object.IsLive));
    }

    /// <summary>Items that arrive later would fly across the screen that shows the rewards of the quest.</summary>
    [Fact]
    public void FoundItemsArriveBeforeTheQuestRewardsAreShown()
    {
        StartExpedition();
        Complete(Tent);
        foreach (var grass in FirstGrass)
            Clear(grass);
        Assert.True(DropSystem.Active);
        App.Until(() => Top is AwardsScreen);
        Assert.False(DropSystem.Active);
    }

    /// <summary>A scenario starts shortly after the quest is completed. Until then, the home button is visible, but clicks on it are ignored.</summary>
    [Fact]
    public void PlayerCantGoHomeBeforeTheScenarioOfACompletedQuest()
    {
        // Much more than the game needs, even if it has to wait for the server.
        const int mostFrames = 10_000;
        CompleteFirstQuest();
        var home = App.Center(Hud.HomeButton.Rect);
        // Doesn't wait for the server, because the player clicks immediately.
        new CompleteNodes { nodes = [LampFound, LampRepaired] }.Run();
        App.Until(() => GetState(LampQuest) == NodeState.Completed);
        for (int frame = 0; Scenario.Active.Count == 0; frame++)
        {
            Assert.True(frame < mostFrames, "The scenario hasn't started.");
            // Usually, a click takes several frames. In a stall, it takes only one, so that this loop clicks in each frame.
            App.Stall(() => App.Click(home));
        }
        Game.SkipScene();
        CollectRewards(LampQuest);
    }

    [Fact]
    public void QuestsCompletedAtTheSameTimeAreAllRewarded()
    {
        CompleteFirstQuest();
        Complete(Driftwood, Reeds, LunchTable, TwoLunches);
        CollectRewards(DriftwoodQuest);
        CollectRewards(LunchQuest);
    }

    /// <summary>Other quests have started earlier. They have pages in the logbook, too.</summary>
    [Fact]
    public void LogbookOpensWithTheNewestQuest()
    {
        CompleteFirstQuest();
        Complete(LampFound, LampRepaired);
        Game.SkipScene();
        CollectRewards(LampQuest);
        App.Until(() => GetState(BridgeQuest) == NodeState.InProgress);
        App.Advance(1);
        Assert.Contains(Upriver[Bridge]!, OpenLogbook().Select(task => task.NodeWithHint as ExpeditionNode));
    }

    [Fact]
    public void ProgressSeenInTheLogbookIsNoLongerNewsAfterARestart()
    {
        StartExpedition();
        Clear(FirstGrass.Last());
        Complete(Grass);
        App.Until(() => ExpeditionSystem.GetAllNotifiedQuests(Upriver).Any());
        App.Click(Hud.QuestButton.Rect);
        App.Until(() => Top is ExpeditionQuestScreen);

        Game.RestartLater(Duration.Zero);
        new ExpeditionTrip(Game).GoToExpedition();
        Assert.Equal(0, ExpeditionSystem.QuestUpdateCount);
        Assert.False(ExpeditionSystem.GetAllNotifiedQuests(Upriver).Any());
    }

    [Fact]
    public void LogbookOpensWhileANewQuestIsStarting()
    {
        StartExpedition();
        // Completes the quest itself, too, so that the next ones start immediately, without a screen with its rewards.
        Complete(CampQuest, Grass, Tent);
        App.Until(() => ExpeditionSystem.GetNodeBehaviour(Upriver[DriftwoodQuest]) != null);
        App.Click(Hud.QuestButton.Rect);
        App.Until(() => Top is ExpeditionQuestScreen);
    }

    /// <summary>Starts the expedition, completes its first quest, and waits until the next four have started.</summary>
    void CompleteFirstQuest()
    {
        StartExpedition();
        Complete(Grass, Tent);
        CollectRewards(CampQuest);
        App.Until(() => new[] { DriftwoodQuest, LampQuest, LunchQuest, MapQuest }.All(quest => GetState(quest) == NodeState.InProgress));
    }

    /// <summary>Opens the logbook, and returns the tasks on its page.</summary>
    SubtaskNodeProgressView[] OpenLogbook()
    {
        App.Click(Hud.QuestButton.Rect);
        App.Advance(1.5f);
        return Assert.IsType<ExpeditionQuestScreen>(Top).ActiveQuestView!.Object.AllBelow<SubtaskNodeProgressView>().ToArray();
    }
}
