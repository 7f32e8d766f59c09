namespace Corvane.Client.Tests;

/// <summary>Tests how the game leads players to houses when the town has too few citizens.</summary>
public sealed class PopulationTests : GameTests
{
    /// <summary>The farmhouse could also be upgraded, but the player has no planks for that.</summary>
    [Fact]
    public void TutorialAboutCitizensLeadsToAnAffordableHouse()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 6, people: 100);
        new TutorialPlayer(App).PlayToEnd(TutorialSystem.Start(PopulationLimitScreen.PopulationTutorial));
        App.Until(() => Top is CityBuildingScreen { entity.CanPay: true });
    }

    /// <summary>The town can't raise the player's level, so the button then only closes the screen. Otherwise, it leads to a house.</summary>
    [Fact]
    public void ButtonAboutMissingPeopleFollowsTheLatestRequirement()
    {
        Requirement people = Requirement.Population(10_000)!, level = Requirement.Level(60, CompareType.GreaterOrEqual)!;
        Show(people);
        ClickAndWait(Show(level).ShowButton.Rect);
        Assert.IsType<MainScreen>(Top);
        Assert.False(TutorialSystem.active);

        App.Click(Show(people).ShowButton.Rect);
        App.Until(() => TutorialSystem.active && Top is MainScreen);

        PopulationLimitScreen Show(Requirement missing)
        {
            var screen = App.Await(ScreenController.Screen<PopulationLimitScreen>().Show(missing));
            App.Advance(1);
            return screen;
        }
    }
}
