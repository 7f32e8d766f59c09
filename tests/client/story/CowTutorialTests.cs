using Corvane.Kit;

namespace Corvane.Client.Tests;

/// <summary>Tests the tutorial that shows how to buy another cow.</summary>
public sealed class CowTutorialTests : PlayedTutorialTests
{
    static AnimalsEntityBehaviour Cowshed => FindOnFarm<AnimalsEntityBehaviour>();

    /// <summary>Restarts the game at a level at which the player can buy another cow, and feeds all cows.</summary>
    public CowTutorialTests()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12);
        Cowshed.Tap();
        App.Advance(1);
        ClickAndWait(((AnimalsScreen)Top).Tools.First().Rect);
        App.Await(ScreenController.Instance.CloseAllScreens());
    }

    [Fact]
    public void TutorialLeadsToAnotherCow()
    {
        int cows = Cowshed.Recipes!.slotCount;
        PlayTutorial(TutorialId.BuyCows, Cowshed.Tap);
        ClickAndWait(((AnimalsScreen)Top).BuyTooltip.BuyButton.Rect);
        Assert.Equal(cows + 1, Cowshed.Recipes!.slotCount);
    }

    /// <summary>A click on the land would close the panel of the cows. A click on the tutorial's text, on the panel or on a sign must not.</summary>
    /// <param name="clicked">What the player clicks to continue.</param>
    [Theory]
    [InlineData("text"), InlineData("panel"), InlineData("sign")]
    public void ClickOnATextPanelOrSignOnlyContinues(string clicked)
    {
        new FinishTutorials { except = TutorialId.BuyCows }.Run();
        Cowshed.Tap();
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.BuyCows));
        App.Advance(1);
        UIRect target = clicked switch
        {
            "text" => TutorialBehaviour.Instance.TextSkins[0].Object.GetBelow<Bubble>()!.Rect,
            "panel" => ((AnimalsScreen)Top).Animals.First().Rect,
            _ => FindBuilding("farmBarn").ui.Signs.First().GetBelow<Pin>()!.Rect,
        };
        App.Click(App.Center(target));
        App.Advance(1);
        Assert.False(TutorialSystem.active);
        Assert.IsType<AnimalsScreen>(Top);
    }
}
