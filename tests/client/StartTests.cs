using Corvane.Modules;

namespace Corvane.Client.Tests;

public sealed class StartTests
{
    [Fact]
    public void ANewFarmIsOnTheScreen()
    {
        using var game = new StartedGame(draws: true);
        var scene = WorldController.Instance!.Home!;
        Assert.Equal(PlayerMap.InstanceReadonly.objects.Count, scene.PlayerMap.PlayerEntities.Count());
        Assert.All(scene.PlayerMap.PlayerEntities, entity => Assert.NotNull(entity.View));
        game.App.Save(game.App.Screenshot(), "farm");
    }

    [Fact]
    public void AGameThatCannotSaveGoesOnWhenItCan()
    {
        using var game = new StartedGame();
        string obstacle = LocalServerControllerBinding.GetProfilePath(Connection.Current!.profile.id!) + ".new";
        Directory.CreateDirectory(obstacle);
        new Status.UpdateNickname { nickname = "Ada" }.Run();
        game.App.Click(game.WaitForQuestion());
        var again = game.WaitForQuestion();
        Directory.Delete(obstacle);
        game.App.Click(again);
        game.App.Until(() => Initialization.Initialized);
        game.App.Advance(1);
        Assert.Null(App.Scenes.Persistent.Get<LoadingScreen>());
    }

    /// <summary>Each text that the client declares stands in the content, in every language.</summary>
    [Fact]
    public void EveryTextIsTranslated()
    {
        using var game = new StartedGame();
        var missing =
            from key in LocalizationChangeListener.allStaticKeys
            from locale in GlobalConfigs.Instance.locales
            where string.IsNullOrEmpty(locale.SlowLocalize(key.key!))
            select $"{locale.isoCode}: {key.key}";
        Assert.Empty(missing);
    }
}
