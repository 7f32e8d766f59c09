using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>The way upriver, as a player goes it.</summary>
public sealed class JourneyTests : GameTests
{
    static readonly ExpeditionData Upriver = GameData.All<ExpeditionData>().Single(data => data.name == "upriver");

    static ExpeditionUIRoot Hud => MainScreen.Instance!.Object.GetBelow<ExpeditionUIRoot>()!;

    static NodeState State(int number) => Expeditions.InstanceReadonly.GetNodeState(Upriver[(FileId)number]);

    static ExpeditionEntityBehaviour Find(SceneIdRef thing) => ExpeditionPlayerMap.Get()!.GetEntity(thing)!;

    void SetOff()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 16);
        App.Click(App.Center(MainScreen.Instance!.Object.GetBelow<JourneyButton>()!.Target.Rect));
        App.Until(() => WorldController.Instance is { CurrentScene: ExpeditionScene });
    }

    [Fact]
    public void TheFirstQuestBeginsWithItsSceneAndIsInTheLogbook()
    {
        SetOff();
        Game.SkipScene();
        Assert.Equal(NodeState.InProgress, State(10));

        foreach (var grass in ((ENodeClearObstacle)Upriver[(FileId)11]!).obstacles[..3])
            App.Await(((ExpeditionObstacleBehaviour)Find(grass)).Clear());
        App.Advance(1);
        Assert.Equal(NodeState.Completed, State(11));

        App.Click(Hud.QuestButton.Rect);
        App.Advance(1.5f);
        var tasks = Assert.IsType<ExpeditionQuestScreen>(Top).ActiveQuestView!.Object.AllBelow<SubtaskNodeProgressView>().ToArray();
        Assert.Equal([false, true], tasks.Select(task => task.ShowButton.Object.IsLive));
    }
}
