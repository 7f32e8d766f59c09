using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the tutorials of the expedition upriver: they explain how to clear grass, to build the tent and to read the logbook.</summary>
public sealed class ExpeditionTutorialTests : UpriverTests
{
    const TutorialId
        ClearGrass = TutorialId.ExpeditionClearObstacle1,
        ClearMoreGrass = TutorialId.ExpeditionClearObstacle2,
        BuildTent = TutorialId.ExpeditionCompleteBuild,
        ReadLogbook = TutorialId.ExpeditionQuest;

    [Fact]
    public void TutorialsTeachToClearToBuildAndToReadTheLogbook()
    {
        StartExpedition();
        var player = CreatePlayer();
        player.PlayTutorial(ClearGrass, StartNextTutorial);
        player.PlayTutorial(ClearMoreGrass, StartNextTutorial);
        player.PlayTutorial(BuildTent, StartNextTutorial);
        player.PlayTutorial(ReadLogbook, () =>
        {
            CollectRewards(CampQuest);
            StartNextTutorial();
        });
        Assert.Equal(NodeState.Completed, GetState(CampQuest));
        Assert.True(ExpeditionSceneGoalHint.Get()!.HintShown);
    }

    /// <summary>The tutorial about grass waits until no clouds cover the grass. The one about the tent ends if the player lacks items to build it.</summary>
    [Fact]
    public void TutorialsWaitForTheirObstacles()
    {
        StartExpedition();
        new FinishTutorials { except = ClearMoreGrass }.Run();
        Repeat(BuildTent);
        App.Advance(2);
        Assert.False(TutorialSystem.active);

        Clear(FirstGrass.Last());
        WaitForTutorial(ClearMoreGrass);
        TutorialSystem.SkipCurrentStep();

        App.Until(() => TutorialSystem.IsTutorialActive(BuildTent));
        CreatePlayer().PlayUntil(() => !TutorialSystem.active);
        Assert.IsType<NeedResourcesPopup>(Top);
        Assert.Equal(NodeState.NotStarted, GetState(Tent));
    }

    /// <summary>The tutorial is interrupted twice: first by other code, and then by a restart of the game.</summary>
    [Fact]
    public void InterruptedTutorialStartsAgain()
    {
        StartExpedition();
        Repeat(ClearGrass);
        WaitForTutorial(ClearGrass);

        TutorialSystem.Cancel();
        App.Until(() => !TutorialSystem.active);
        StartNextTutorial();
        WaitForTutorial(ClearGrass);

        GoUpriver();
        WaitForTutorial(ClearGrass);
    }

    /// <summary>The tutorials ask the player to clear grass and to build a tent. If the player has already done that, they count as completed.</summary>
    [Fact]
    public void TutorialsForCompletedTasksCountAsCompleted()
    {
        StartExpedition();
        // Begins with the last one, because each cleared obstacle reveals the one before it.
        foreach (var grass in FirstGrass.Reverse())
        {
            App.Until(() => grass.IsDiscovered);
            Clear(grass);
        }
        Repeat(ClearGrass, ClearMoreGrass, BuildTent);
        App.Until(() => TutorialSystem.IsTutorialActive(BuildTent));
        Assert.Equal(TutorialState.Completed, Tutorial.InstanceReadonly.GetState(ClearGrass));
        Assert.Equal(TutorialState.Completed, Tutorial.InstanceReadonly.GetState(ClearMoreGrass));

        CreatePlayer().PlayUntil(() => !TutorialSystem.active);
        CollectRewards(CampQuest);
        Repeat(BuildTent);
        App.Until(() => Tutorial.InstanceReadonly.GetState(BuildTent) == TutorialState.Completed);
    }

    /// <summary>During the tutorial, the screen with the rewards would be locked, or would close before the player has seen it.</summary>
    [Fact]
    public void QuestCompletedDuringATutorialIsRewardedAfterIt()
    {
        StartExpedition();
        Repeat(ClearGrass);
        WaitForTutorial(ClearGrass);
        int money = Inventory.InstanceReadonly.money;
        Complete(Grass, Tent);
        App.Advance(2);
        Assert.IsType<MainScreen>(Top);

        TutorialSystem.SkipCurrentStep();
        CollectRewards(CampQuest);
        Assert.Equal(money + GetCoins(CampQuest), Inventory.InstanceReadonly.money);
        App.Until(() => FakeInventory.Money == money + GetCoins(CampQuest));
    }

    /// <summary>Creates a player who doesn't wait for the game's clock, because it stands still in these tests.</summary>
    TutorialPlayer CreatePlayer() => new(App) { OnIdle = () => { } };

    /// <summary>Marks tutorials as not completed, and starts the next one whose conditions are met.</summary>
    void Repeat(params TutorialId[] tutorials)
    {
        foreach (var id in tutorials)
            App.Await(new ForgetTutorial { id = id }.WaitForServerApprove());
        StartNextTutorial();
    }

    /// <summary>Starts the next tutorial whose conditions are met. If there is none, nothing happens.</summary>
    static void StartNextTutorial() => AutoScreenSystem.TryShowScreens().Forget();

    /// <summary>Waits until a tutorial shows its first step.</summary>
    void WaitForTutorial(TutorialId tutorial) => App.Until(() => TutorialSystem.IsTutorialActive(tutorial) && TutorialSystem.currentStep != null);
}
