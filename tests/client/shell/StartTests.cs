/*
 * Starts a new game for each test and checks how it copes with the state of the saved profile.
 * Most tests disturb that state from outside, with an obstacle, a taken lock, damaged bytes or
 * unknown ids, and then follow the game through its questions and restarts. Before a test edits
 * the profile file, it waits for pending requests, disconnects and stops the local server, in this
 * order.
 */
using Corvane.Modules;
using Corvane.Tests;
using MongoDB.Bson;
using MongoDB.Bson.Serialization;

namespace Corvane.Client.Tests;

public sealed class StartTests
{
    [Fact]
    public void NewFarmIsRendered()
    {
        using var game = new StartedGame(draws: true);
        var scene = WorldController.Instance!.Home!;
        Assert.Equal(PlayerMap.InstanceReadonly.objects.Count, scene.PlayerMap.PlayerEntities.Count());
        // Equal counts alone wouldn't reveal an entity without a view.
        Assert.All(scene.PlayerMap.PlayerEntities, entity => Assert.NotNull(entity.View));
        game.App.Save(game.App.Screenshot(), "farm");
    }

    [Fact]
    public void GameContinuesWhenSavingWorksAgain()
    {
        using var game = new StartedGame();
        // A directory at this path prevents a file from being written there, so saving fails until
        // the directory is deleted.
        string obstacle = LocalServerControllerBinding.GetProfilePath(Connection.Current!.profile.id!) + ".new";
        Directory.CreateDirectory(obstacle);
        new Status.UpdateNickname { nickname = "Ada" }.Run();
        // The obstacle still exists when the first question is answered, so errors are expected
        // here.
        game.App.ExpectErrors(() => game.App.Click(game.WaitForQuestion()));
        game.TryAgain(() => Directory.Delete(obstacle));
        game.App.Advance(1);
        Assert.Null(App.Scenes.Persistent.Get<LoadingScreen>());
    }

    /// <summary>If two instances of the game saved the same farm, each would overwrite the changes of the other.</summary>
    [UnixFact("Windows doesn't delete the lock file while it is open, so no other instance can take over the farm.")]
    public void FarmTakenOverByAnotherInstanceIsntSavedAnyMore()
    {
        using var game = new StartedGame();
        string folder = LocalServerControllerBinding.ProfilesFolderPath;
        File.Delete(Path.Combine(folder, "lock"));
        var other = new FolderLock(folder);
        string? asked = null;
        // The script answers the dialog instead of a player. It releases the other lock before it
        // returns, so that the restarted game can lock the folder.
        MobileNative.Script = (title, _) =>
        {
            asked = title;
            other.Dispose();
            return MobileNative.ButtonCode.Ok;
        };
        try
        {
            new Status.UpdateNickname { nickname = "Ada" }.Run();
            // The game is still initialized at this moment. Without this first wait, the next one
            // would end at once, before the restart.
            game.App.ExpectErrors(() => game.App.Until(() => !Initialization.Initialized));
            game.App.ExpectErrors(() => game.App.Until(() => Initialization.Initialized));
        }
        finally
        {
            MobileNative.Script = null;
        }
        Assert.Equal(("The game is open already", false), (asked, Status.InstanceReadonly.nickname == "Ada"));
    }

    [Fact]
    public void PlayerIsAskedBeforeANewFarmReplacesADamagedOne()
    {
        using var game = new StartedGame();
        string path = LocalServerControllerBinding.GetProfilePath(Connection.Current!.profile.id!);
        new Status.UpdateNickname { nickname = "Ada" }.Run();
        // The new nickname must have reached the server, or its absence at the end would prove
        // nothing.
        game.App.Until(() => Connection.Current!.RequestsCount == 0);
        game.App.Await(Connection.Disconnect());
        game.App.Await(LocalServerControllerBinding.StopLocalServer());
        // The profile and its older copy both become unreadable, so the game can't fall back on
        // either.
        File.WriteAllBytes(path, new byte[100]);
        File.WriteAllBytes(path + ".old", []);

        Initialization.RestartGame().Forget();
        game.App.Click(game.WaitForQuestion());
        game.WaitForQuestion();
        // The damaged file must still be in place after the first answer, until the player agrees
        // to the second question.
        Assert.Equal(100, new FileInfo(path).Length);
        game.App.Click(Engine.App.Scenes.Persistent.Get<NativeDialog>()!.Buttons[1].Rect);
        game.App.Until(() => Initialization.Initialized);

        Assert.NotEqual("Ada", Status.InstanceReadonly.nickname);
        string[] kept = Directory.GetFiles(Path.Combine(LocalServerControllerBinding.ProfilesFolderPath, "damaged"), $"*{Path.GetFileName(path)}*");
        // The empty older copy and the 100 bytes of the profile are both kept. The sizes are
        // sorted because GetFiles guarantees no order.
        Assert.Equal([0, 100], kept.Select(file => new FileInfo(file).Length).Order());
    }

    [Fact]
    public void SavedGameLoadsWithoutRemovedContent()
    {
        using var game = new StartedGame();
        string path = LocalServerControllerBinding.GetProfilePath(Connection.Current!.profile.id!);
        var mill = WorldController.Instance!.Home!.PlayerMap.PlayerEntities.OfType<ManufactureEntityBehaviour>().First().Data;
        string item = Inventory.InstanceReadonly.items.First().Key.itemId.ToKeyString();
        var (things, money) = (PlayerMap.InstanceReadonly.objects.Count, Inventory.InstanceReadonly.money);
        game.App.Until(() => Connection.Current!.RequestsCount == 0);
        game.App.Await(Connection.Disconnect());
        game.App.Await(LocalServerControllerBinding.StopLocalServer());
        var file = new ProfileFile(path);
        var profile = file.Read()!;
        foreach (string module in new[] { nameof(PlayerMap), nameof(Manufacture), nameof(Inventory) })
        {
            // The replacement depends on the spaces that ToJson writes around the colon. If the
            // text didn't match, nothing would be replaced, and the expected loss of one object
            // would fail below.
            string text = BsonSerializer.Deserialize<BsonDocument>(profile[module]).ToJson();
            profile[module] = BsonDocument.Parse(text.Replace($"\"id\" : {(int)mill.itemId}", "\"id\" : 2119630849").Replace(item, "7E570001")).ToBson();
        }
        file.Write(profile);

        game.App.Await(Initialization.RestartGame());
        game.App.Advance(2);

        Assert.True(Initialization.Initialized);
        Assert.Equal((things - 1, money), (PlayerMap.InstanceReadonly.objects.Count, Inventory.InstanceReadonly.money));
        Assert.Equal(things - 1, WorldController.Instance!.Home!.PlayerMap.PlayerEntities.Count());
    }
}
