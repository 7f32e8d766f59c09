using Corvane.Gui.Story;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests how a tale changes the world: its objects, their animations and the height of the river.</summary>
public sealed class TaleWorldTests : SampleTaleTests
{
    /// <summary>The names of the models of all tale objects that the player sees.</summary>
    IEnumerable<string> VisibleObjects =>
        from thing in Tale.Entities
        where Scene.GetEntity(thing) is { Object.IsLive: true }
        select thing.view.guid;

    /// <summary>The animations that the gate has played since it was created.</summary>
    IEnumerable<string> GateAnimations => Scene.GetEntity(Sample.Gate)!.Object.GetBelow<SampleGate>()!.Played;

    /// <summary>Whether the progress of the tale is shown above the gate.</summary>
    bool IsProgressShown => Scene.GetEntity(Sample.Gate)!.ui.GetEntityTooltip<TaleTooltip>() is { Shown: true };

    static TerrainType Land => TerrainWorldComponent.Get()!.states.Single(state => state.container!.Active).type;

    [Fact]
    public void LockedTaleShowsOnlyItsGate()
    {
        Game.RestartLater(Duration.Zero);
        Assert.Null(Scene.ActiveTale);
        Assert.Equal(Tale, Scene.FirstPendingTale);
        Assert.Equal([SampleTale.GateModel], VisibleObjects);

        Scene.GetEntity(Sample.Gate)!.Tap();
        App.Until(() => Top is UnlockTalesScreen);
    }

    [Fact]
    public void TaleStartsWhenThePlayerReachesItsLevel()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = SampleTale.Level - 1;
            wallet.experience = wallet.MaxExperienceAtCurrentLevel;
        });
        App.Until(() => Top is LevelUpScreen { Locked: false });
        Assert.Null(Scene.ActiveTale);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Until(() => Scene.ActiveTale != null);
    }

    /// <summary>The scenario hides the boat, plays an animation of the gate, and then announces the first action.</summary>
    [Fact]
    public void FirstScenarioUsesTheObjectsOfTheTale()
    {
        Sample.AddFirstScenario();
        Game.RestartLater(Duration.Zero, wallet => wallet.level = SampleTale.Level);
        App.Until(() => Scenario.Active.Count > 0);
        Assert.Equal([SampleTale.GateModel, SampleTale.ReedsModel, SampleTale.BoatModel], VisibleObjects);

        App.Until(() => NextTaleActionView.Instance.Object.IsLive);
        Assert.Equal([SampleTale.GateModel, SampleTale.ReedsModel], VisibleObjects);
        Assert.Equal([SampleGate.Stand, SampleGate.Ring], GateAnimations);

        App.Advance(1);
        App.Click(App.Center(MainScreen.Instance!.Rect));
        App.Until(() => Scenario.Active.Count == 0);
        App.Until(() => !NextTaleActionView.Instance.Object.IsLive);
        Assert.True(IsProgressShown);
        Assert.Equal(SampleTale.FirstCompasses, CompassCount);
        Assert.True(Scene.CanCompleteAnyAction);
    }

    [Fact]
    public void CompletedActionChangesTheWorldForGood()
    {
        StartTale();
        CompleteFirstAction();
        App.Until(() => VisibleObjects.SequenceEqual([SampleTale.GateModel, SampleTale.ReedsModel, SampleTale.WellModel]));
        App.Until(() => GateAnimations.SequenceEqual([SampleGate.Stand, SampleGate.Open]));
        Assert.Equal((2, 5), (Scene.CurrentRewardAmount, Scene.TotalRewardAmount));

        // A restart must restore the tale's objects and the low water of the river, but not play the tale's first scenario.
        Sample.AddFirstScenario();
        Game.RestartLater(Duration.Zero);
        Assert.Equal([SampleTale.GateModel, SampleTale.ReedsModel, SampleTale.WellModel], VisibleObjects);
        Assert.Equal([SampleGate.Open], GateAnimations);
        Assert.True(IsProgressShown);
        Assert.Empty(Scenario.Active);
        Assert.Equal(TerrainType.ShallowWater, Land);
    }

    [Fact]
    public void ConsoleCompletesTheTale()
    {
        StartTale();
        CompleteFirstAction();
        Game.RestartLater(Duration.Zero, wallet => wallet.items[Tale.costItem!.itemId] = 0);

        App.ClickPanel("Console");
        Assert.True(Tales.InstanceReadonly.progress!.MissingCostAmount > 0);
        App.ClickPanel("Skip Tales");
        App.ClickPanel("Cheat Items");
        App.Until(() => Tales.InstanceReadonly.progress!.MissingCostAmount == 0);

        App.ClickPanel("Skip Tales");
        App.ClickPanel("Skip tale");
        App.Until(() => Scene.ActiveTale == null);
        // These objects stay in the world after the tale.
        App.Until(() => VisibleObjects.SequenceEqual([SampleTale.ReedsModel, SampleTale.BenchModel]));
        Assert.Equal(TerrainType.Default, Land);
        Assert.False(Scene.HasNextTale);
    }

    /// <summary>One object of the tale has a model that doesn't exist. The farm and the rest of the tale must still load.</summary>
    [Fact]
    public void MissingModelOfATaleAffectsNothingElse()
    {
        Sample.Gate.view.guid = "missingModel";
        App.ExpectErrors(() => StartTale());
        Assert.Equal([SampleTale.ReedsModel, SampleTale.BoatModel], VisibleObjects);
    }

    /// <summary>If the tale continued, it could remove the object that the previewed step is using.</summary>
    [Fact]
    public void TaleWaitsWhileAStepIsPreviewed()
    {
        StartTale();
        var hideBoat = SampleTale.CreateStepThatHides(Sample.Boat);
        TestScenarios.Create(letterbox: false, hideBoat);

        var preview = ScenarioPreview.Play(hideBoat);
        App.Until(() => !IsBoatVisible());
        Assert.Throws<SharedLogicException>(() => App.Await(CompleteAction()));
        App.Until(() => preview.IsCompleted);
        Assert.True(IsBoatVisible());
        App.Await(CompleteAction());
        Assert.True(Tales.InstanceReadonly.IsComplete(Sample.FirstAction));

        bool IsBoatVisible() => Scene.GetEntity(Sample.Boat)!.Object.Active;
        async Task CompleteAction() => await new Tales.CompleteTaleAction { action = Sample.FirstAction };
    }

    void CompleteFirstAction() => App.Await(Scene.CheatCompleteTaleActions([Sample.FirstAction]));
}
