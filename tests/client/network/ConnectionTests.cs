using Corvane.Modules;

namespace Corvane.Client.Tests;

public sealed class ConnectionTests
{
    /// <summary>The player logs in twice, and must get the same profile both times. The server is the built-in one or runs in another process.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WindowlessPlayerFindsTheProfileAgain(bool isRemote)
    {
        using var game = new WindowlessGame();
        using var server = isRemote ? new RemoteServer() : null;
        game.Connect();
        Assert.Equal(isRemote, Connection.ServerVersion!.IsRemote);
        var (field, host) = Recipes.InstanceReadonly.buildings.First(building => building.Value is RecipeHostFarm);
        game.App.Await(new Recipes.AddRecipe { building = field, recipe = ((RecipeHostFarm)host).data.elements[0] }.WaitForServerApprove());
        game.Reconnect(server == null ? () => Connection.Reconnect().Forget() : server.CutOff);
        new Status.UpdateNickname { nickname = "Ada" }.Run();
        game.App.Await(Connection.WaitStableConnection());

        game.App.Await(Connection.Disconnect(resetProfile: true));
        var late = new Status.Ping();
        late.Run();
        Assert.Equal(ErrorType.NoConnection, Assert.IsType<SharedLogicException>(late.error).errorType);
        server?.KillAndStart();
        game.Connect();
        Assert.Equal("Ada", Status.InstanceReadonly.nickname);
        Assert.False(Recipes.InstanceReadonly.buildings[field]!.IsEmpty);
    }

    [Fact]
    public void StoredProfileCanReplaceThatOfAnotherPlayer()
    {
        using var game = new WindowlessGame();
        game.Connect();
        game.App.Await(new Status.UpdateNickname { nickname = "Ada" }.WaitForServerApprove());
        byte[] stored = File.ReadAllBytes(LocalServerControllerBinding.GetProfilePath(Connection.Current!.profile.id!));
        game.App.Await(Connection.Disconnect());

        AppVersion.App.IsCheats = true;
        var other = ProfileConfig.RandomDevice;
        game.App.Await(Connection.ResetProfile(other, Connection.ServerVersion!, stored));
        game.App.Await(Connection.Disconnect(resetProfile: true));
        AppVersion.App.OverrideProfile(other);
        game.Connect();
        AppVersion.App.OverrideProfile(null);
        AppVersion.App.IsCheats = false;
        Assert.Equal(("Ada", true), (Status.InstanceReadonly.nickname, Status.InstanceReadonly.cheater));
    }

    /// <summary>Client and server may disagree after a refused request. After a message, the game starts again with what the server has saved.</summary>
    [Fact]
    public void RefusedRequestRestartsTheGame()
    {
        using var game = new StartedGame();
        var field = WorldController.Instance!.Home!.PlayerMap.PlayerEntities.OfType<FarmEntityBehaviour>().First();
        new Status.UpdateNickname { nickname = "Ada" }.Run();
        var refused = new Recipes.CollectRecipe { building = field.SceneId };
        refused.Run();
        Assert.Equal(RequestState.Error, refused.state);

        game.TryAgain();
        game.App.Until(() => ScreenController.Instance.Peek() is MainScreen);
        Assert.Equal("Ada", Status.InstanceReadonly.nickname);
        Assert.NotSame(field, WorldController.Instance!.Home!.PlayerMap.GetEntity(field.SceneId));
    }

    /// <summary>Before the restart, a message says that the connection is lost, unless the player has restored the minimised game since the login.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void LostServerRestartsTheGame(bool hasJustComeBack)
    {
        using var game = new StartedGame();
        var tracked = new List<string>();
        Log.Written += Track;
        if (hasJustComeBack)
        {
            game.App.Minimise();
            game.App.Restore();
        }
        game.App.Await(LocalServerControllerBinding.StopLocalServer());
        if (!hasJustComeBack)
        {
            game.WaitForQuestion();
            // The message box has only one button, so Escape clicks it.
            game.App.Press(Key.Escape);
        }
        game.App.Until(() => !Initialization.Initialized);
        game.App.Until(() => Initialization.Initialized);
        Log.Written -= Track;
        // The analytics event counts the lost connection and one failed login, after which the client gave up.
        Assert.Contains("reconnect_counter = 2; reconnect_dialog_counter = 1", Assert.Single(tracked));

        void Track(LogEntry entry)
        {
            if (entry.Message.StartsWith("[ANALYTICS CLIENT]") && entry.Message.Contains("reconnect_dialog_counter"))
                tracked.Add(entry.Message);
        }
    }
}
