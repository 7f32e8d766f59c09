using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests that players keep their profile when they reconnect, log in again or log in as somebody else.</summary>
public sealed class ConnectionTests : IDisposable
{
    readonly WindowlessGame _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>The player logs in twice, and must get the same profile both times.</summary>
    /// <param name="isRemote">Whether the server runs in another process. Otherwise the game uses its built-in one.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WindowlessPlayerFindsTheProfileAgain(bool isRemote)
    {
        using var server = isRemote ? new RemoteServer() : null;
        _game.Connect();
        Assert.Equal(isRemote, Connection.ServerVersion!.IsRemote);
        var field = SowField();
        // The connection breaks, and the client restores it. The profile stays the same.
        _game.Reconnect(lose: server == null ? () => Connection.Reconnect().Forget() : server.CutOff);
        new Status.UpdateNickname { nickname = "Ada" }.Run();
        _game.App.Await(Connection.WaitStableConnection());

        // The player logs out. The next login must find the profile again, even if the server has restarted.
        _game.App.Await(Connection.Disconnect(resetProfile: true));
        AssertRequestsFail();
        server?.KillAndStart();
        _game.Connect();
        Assert.Equal("Ada", Status.InstanceReadonly.nickname);
        Assert.False(Recipes.InstanceReadonly.buildings[field]!.IsEmpty);
    }

    [Fact]
    public void StoredProfileCanReplaceThatOfAnotherPlayer()
    {
        _game.Connect();
        _game.App.Await(new Status.UpdateNickname { nickname = "Ada" }.WaitForServerApprove());
        byte[] stored = File.ReadAllBytes(LocalServerControllerBinding.GetProfilePath(Connection.Current!.profile.id!));
        _game.App.Await(Connection.Disconnect());

        var other = ProfileConfig.RandomDevice;
        // The server accepts the stored profile only from developers.
        AppVersion.App.IsCheats = true;
        try
        {
            _game.App.Await(Connection.ResetProfile(other, Connection.ServerVersion!, stored));
            _game.App.Await(Connection.Disconnect(resetProfile: true));
            AppVersion.App.OverrideProfile(other);
            _game.Connect();
        }
        finally
        {
            AppVersion.App.OverrideProfile(null);
            AppVersion.App.IsCheats = false;
        }
        Assert.Equal("Ada", Status.InstanceReadonly.nickname);
        Assert.True(Status.InstanceReadonly.cheater);
    }

    /// <summary>Sows the first crop on the first field, and returns the field's id.</summary>
    SceneId SowField()
    {
        var (field, host) = Recipes.InstanceReadonly.buildings.First(building => building.Value is RecipeHostFarm);
        var crop = ((RecipeHostFarm)host).data.elements[0];
        _game.App.Await(new Recipes.AddRecipe { building = field, recipe = crop }.WaitForServerApprove());
        return field;
    }

    /// <summary>Checks that a request without a connection fails, and reports the reason.</summary>
    static void AssertRequestsFail()
    {
        var late = new Status.Ping();
        late.Run();
        Assert.Equal(ErrorType.NoConnection, Assert.IsType<SharedLogicException>(late.error).errorType);
    }
}
