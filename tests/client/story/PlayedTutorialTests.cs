namespace Corvane.Client.Tests;

/// <summary>The base class of tests that play tutorials about the farm and the town, by doing what these tutorials show.</summary>
public abstract class PlayedTutorialTests : GameTests
{
    private protected static GameScenePlayerCity City => GameScenePlayerCity.Get()!;

    /// <summary>Returns the building on a lot of the town.</summary>
    private protected static CityBuildingBehaviour FindBuilding(string lot) => City.GetSlot<CityBuildingBehaviour>(lot);

    /// <summary>Returns the first field, tree or building of this type on the farm.</summary>
    private protected static T FindOnFarm<T>() where T : PlayerEntityBehaviour => GameScenePlayerMap.Get()!.PlayerEntities.OfType<T>().First();

    /// <summary>Restarts the game with a larger town.</summary>
    /// <param name="level">The player's level.</param>
    /// <param name="district">The id of the last unlocked district.</param>
    /// <param name="built">The names of the lots that have a building.</param>
    private protected void RestartWithTown(int level, int district = 0, params string[] built)
    {
        // The lots of a new district exist only after the next start, so this takes two.
        if (district > 0 && built.Length > 0)
            RestartWithTown(level, district);
        Game.RestartLater(Duration.Zero, wallet => wallet.level = level, people: 100, build: city =>
        {
            city.lastDistrict = district;
            foreach (string lot in built)
                city.slots[FindBuilding(lot).sceneId]!.BuildInitial(1);
        });
    }

    /// <summary>Plays a tutorial from its start to its end, with all other tutorials completed, and checks that the game has stored its completion.</summary>
    /// <param name="id">The tutorial to play.</param>
    /// <param name="begin">An action that makes the tutorial start. Null if it starts automatically.</param>
    private protected void PlayTutorial(TutorialId id, Action? begin = null) => new TutorialPlayer(App).PlayTutorial(id, begin ?? StartDueTutorials);

    /// <summary>Lets tutorials and screens begin that wait for a moment in which the player isn't busy.</summary>
    private protected static void StartDueTutorials() => AutoScreenSystem.TryShowScreens().Forget();
}
