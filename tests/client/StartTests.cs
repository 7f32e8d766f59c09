/*
 * Checks how a game starts: with a new farm, with a profile that can't be written or read, and
 * with its texts in all languages. Each test owns a StartedGame and disposes of it at its end. The
 * two tests about profiles tamper with the files on disk and then answer the questions that the
 * game asks.
 */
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
        // A directory with this name stands where saving needs a file, so each attempt fails until
        // it is deleted.
        string obstacle = LocalServerControllerBinding.GetProfilePath(Connection.Current!.profile.id!) + ".new";
        Directory.CreateDirectory(obstacle);
        new Status.UpdateNickname { nickname = "Ada" }.Run();
        game.App.Click(game.WaitForQuestion());
        // The first answer comes while the obstacle is still there, so the game has to ask again.
        var again = game.WaitForQuestion();
        Directory.Delete(obstacle);
        game.App.Click(again);
        game.App.Until(() => Initialization.Initialized);
        game.App.Advance(1);
        Assert.Null(App.Scenes.Persistent.Get<LoadingScreen>());
    }

    [Fact]
    public void WhoseFarmCannotBeReadIsAskedBeforeANewOneBegins()
    {
        using var game = new StartedGame();
        string path = LocalServerControllerBinding.GetProfilePath(Connection.Current!.profile.id!);
        new Status.UpdateNickname { nickname = "Ada" }.Run();
        // The nickname must have reached the server before it stops, and the server must have
        // stopped before the files are overwritten.
        game.App.Until(() => Connection.Current!.RequestsCount == 0);
        game.App.Await(Connection.Disconnect());
        game.App.Await(LocalServerControllerBinding.StopLocalServer());
        File.WriteAllBytes(path, new byte[100]);
        // The two unreadable files differ in length, 100 and 0 bytes, so that the last check can
        // tell that both were kept.
        File.WriteAllBytes(path + ".old", []);

        Initialization.RestartGame().Forget();
        game.App.Click(game.WaitForQuestion());
        game.WaitForQuestion();
        // Until the second question is answered, the damaged profile must stay untouched.
        Assert.Equal(100, new FileInfo(path).Length);
        game.App.Click(Engine.App.Scenes.Persistent.Get<NativeDialog>()!.Buttons[1].Rect);
        game.App.Until(() => Initialization.Initialized);

        Assert.NotEqual("Ada", Status.InstanceReadonly.nickname);
        // The stars on both sides also find names with something added in front or behind, such as
        // ".old".
        string[] kept = Directory.GetFiles(Path.Combine(LocalServerControllerBinding.ProfilesFolderPath, "damaged"), $"*{Path.GetFileName(path)}*");
        Assert.Equal([0, 100], kept.Select(file => new FileInfo(file).Length).Order());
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
