using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests that the game starts again after a refused request, or if it has lost its server.</summary>
public sealed class LostServerTests : GameTests
{
    /// <summary>Client and server may disagree after a refused request. After a message, the game starts again with what the server has saved.</summary>
    [Fact]
    public void RefusedRequestRestartsTheGame()
    {
        var field = WorldController.Instance!.Home!.PlayerMap.PlayerEntities.OfType<FarmEntityBehaviour>().First();
        new Status.UpdateNickname { nickname = "Ada" }.Run();
        // The field is empty, so there is nothing to harvest.
        var refused = new Recipes.CollectRecipe { building = field.SceneId };
        refused.Run();
        Assert.Equal(RequestState.Error, refused.state);

        Game.TryAgain();
        App.Until(() => Top is MainScreen);
        Assert.Equal("Ada", Status.InstanceReadonly.nickname);
        Assert.NotSame(field, WorldController.Instance!.Home!.PlayerMap.GetEntity(field.SceneId));
    }

    /// <summary>Before the restart, a message says that the connection is lost, unless the player has restored the minimised game since the login.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void LostServerRestartsTheGame(bool hasJustComeBack)
    {
        using var log = new LogRecorder();
        if (hasJustComeBack)
        {
            App.Minimise();
            App.Restore();
        }
        App.Await(LocalServerControllerBinding.StopLocalServer());
        if (!hasJustComeBack)
        {
            Game.WaitForQuestion();
            // The message box has only one button, so Escape clicks it.
            App.Press(Key.Escape);
        }
        App.Until(() => !Initialization.Initialized);
        App.Until(() => Initialization.Initialized);
        // An analytics event counts the lost connection and one failed login, after which the client gave up.
        string counted = Assert.Single(log.FindAnalytics("reconnect_dialog_counter"));
        Assert.Contains("reconnect_counter = 2; reconnect_dialog_counter = 1", counted);
    }
}
