using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the tutorials of an event with digging, and what happens if the player does something else than they explain.</summary>
public sealed class DigTutorialTests : DigEventTests
{
    /// <summary>The tutorials lead from the first click on the event's icon to the first free shovels.</summary>
    [Fact]
    public void TutorialsExplainTheDig()
    {
        TutorialId[] tutorials =
            [TutorialId.GoldDiggerEventIntro, TutorialId.GoldDiggerEventStart, TutorialId.GoldDiggerScoop, TutorialId.GoldDiggerScoopTake];
        Repeat(tutorials);
        SetShovels(2);
        App.Until(() => TutorialSystem.IsTutorialActive(tutorials[0]));
        new TutorialPlayer(App).PlayUntil(() => tutorials.All(Tutorial.InstanceReadonly.IsFinished));
        Assert.All(tutorials, id => Assert.Equal(TutorialState.Completed, Tutorial.InstanceReadonly.GetState(id)));
    }

    [Fact]
    public void NextFieldCanBeOpenedWhileTheTutorialPointsAtItsButton()
    {
        DigUntilTutorialPointsAtNextField();
        App.Click(App.Center(Screen.NextFieldButton.Rect));
        App.Advance(3);
        Assert.False(TutorialSystem.active);
        Assert.False(Progress.finishedField);
        Assert.Equal(0, Progress.openedCellsThisField);
    }

    [Fact]
    public void ClickElsewhereEndsTheTutorialAboutTheNextField()
    {
        DigUntilTutorialPointsAtNextField();
        int dug = Progress.openedCellsThisField;
        App.Click(App.Center(Screen.Field.FindClosedTile()!.Rect));
        App.Advance(3);
        Assert.False(TutorialSystem.active);
        Assert.True(Progress.finishedField);
        Assert.Equal(dug, Progress.openedCellsThisField);
    }

    /// <summary>The player leaves the event after using the last shovel. The tutorial starts when the player comes back and wants to dig again.</summary>
    [Fact]
    public void TutorialAboutShovelsWaitsUntilThePlayerReturns()
    {
        Repeat(TutorialId.GoldDiggerScoop);
        SetShovels(1);
        OpenField();
        BeginToDig();
        LeaveField();
        App.Advance(3);
        Assert.False(TutorialSystem.active);

        OpenField();
        ClickClosedTile();
        new TutorialPlayer(App).PlayUntil(() => Top is GoldDiggerShovelsScreen);
    }

    /// <summary>The player uses the last two shovels at the same time, and one finds the main reward. The tutorial must not close its screen.</summary>
    /// <param name="clicksOn">Whether the player clicks a third cell before the main reward appears.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TutorialAboutShovelsWaitsForTheMainReward(bool clicksOn)
    {
        Repeat(TutorialId.GoldDiggerMainReward, TutorialId.GoldDiggerScoop);
        SetShovels(2);
        OpenField();
        BeginToDig();
        GiveKeys();
        App.Click(Screen.Field.ClosedTiles.First().Rect);
        App.Until(() => Progress.finishedField);
        if (clicksOn)
            App.Click(Screen.Field.ClosedTiles.Last().Rect);
        CollectAward();
        new TutorialPlayer(App).PlayUntil(() => Top is GoldDiggerShovelsScreen);
    }

    /// <summary>The player clicks on without shovels while the last one digs up the main reward, and closes the reward's screen at once.</summary>
    [Fact]
    public void ShopForShovelsDoesntHideTheTutorialAboutTheMainReward()
    {
        Repeat(TutorialId.GoldDiggerMainReward);
        SetShovels(1);
        GiveKeys();
        OpenField();
        ClickClosedTile();
        App.Until(() => Progress.finishedField);
        App.Click(Screen.Field.ClosedTiles.Last().Rect);
        App.Until(() => Top is AwardsScreen { Locked: false });
        App.Press(Key.Escape);
        App.Until(() => TutorialBehaviour.Instance.WaitsForAnyTap);
        App.Advance(1);
        Assert.IsType<GoldDiggerMainScreen>(Top);
    }

    /// <summary>Digs up the main reward, and plays its tutorial up to the step that points at the button for the next field.</summary>
    void DigUntilTutorialPointsAtNextField()
    {
        Repeat(TutorialId.GoldDiggerMainReward);
        DigUpMainReward();
        App.Until(() => TutorialBehaviour.Instance.WaitsForAnyTap);
        App.Advance(2);
        App.Click(App.Center(Screen.Field.FindClosedTile()!.Rect));
        App.Until(() => TutorialBehaviour.Instance.Arrows.Any());
        App.Advance(2);
    }

    /// <summary>Lets tutorials start again, although <see cref="StartedGame"/> has marked all as completed.</summary>
    void Repeat(params TutorialId[] tutorials)
    {
        foreach (var id in tutorials)
            App.Await(new ForgetTutorial { id = id }.WaitForServerApprove());
    }
}
