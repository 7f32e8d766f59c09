/*
 * Checks that a tutorial step which forces a click on the shop button accepts that click and no
 * other tried here. The test starts such a step by hand in a started game, clicks a field and the
 * road button without effect, then clicks the shop button, which finishes the step and opens the
 * shop.
 */
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>A tutorial leaves the player just one way on, and never without any.</summary>
public sealed class TutorialTests : IDisposable
{
    readonly StartedGame _game = new();

    TestApp App => _game.App;

    static MainScreen Main => MainScreen.Instance!;
    static bool IsMainScreen => ScreenController.Instance.IsScreen<MainScreen>();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void OnlyWhatAStepAllowsAnswers()
    {
        var field = WorldController.Instance!.Home!.PlayerMap.PlayerEntities.OfType<FarmEntityBehaviour>().First();
        var result = TutorialSystem.Start(async () => await TutorialSteps.ForceClickUI(Main.ShopButton));
        App.Advance(.5f);

        // These clicks come first because the step must still be waiting: the shop button's click
        // ends it.
        App.Click(WorldController.Instance!.WorldToScreenPos(field.Object.WorldPosition));
        App.Click(Main.RoadBuildingButton.Rect.ScreenAt(.5f, .5f));
        App.Advance(1);
        Assert.True(TutorialSystem.active);
        Assert.True(IsMainScreen && Main.InState(MainScreen.StateType.Default));

        App.Click(Main.ShopButton.Rect.ScreenAt(.5f, .5f));
        Assert.Equal(TutorialSystem.Result.Finished, App.Await(result));
        App.Advance(1);
        Assert.IsType<Corvane.Gui.Farm.ShopScreen>(ScreenController.Instance.Peek());
    }
}
