using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>The way upriver, as a player goes it.</summary>
public sealed class JourneyTests : GameTests
{
    static readonly ExpeditionData Upriver = GameData.All<ExpeditionData>().Single(data => data.name == "upriver");

    static ExpeditionPlayerMap Map => ExpeditionPlayerMap.Get()!;

    static ExpeditionNode Node(int number) => Upriver[(FileId)number]!;

    static NodeState State(int number) => Expeditions.InstanceReadonly.GetNodeState(Node(number));

    void SetOff()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 16);
        App.Await(ExpeditionSystem.GetActiveExpedition(Upriver)!.LoadCurrentLocation());
    }

    [Fact]
    public void TheFirstQuestBeginsWithItsSceneAndEndsWithItsReward()
    {
        SetOff();
        Game.SkipScene();
        Assert.Equal(NodeState.InProgress, State(10));

        foreach (var grass in ((ENodeClearObstacle)Node(11)).obstacles[..3])
            App.Await(((ExpeditionObstacleBehaviour)Map.GetEntity(grass)!).Clear());
        App.Advance(1);
        Assert.Equal(NodeState.Completed, State(11));
    }
}
