using Corvane.Gui;
using Corvane.Modules;

namespace Corvane.Client.Tests;

public sealed class ConnectionTests
{
    /// <summary>What one side refuses may have gone wrong on the other. The player reads of it, and goes on from what is stored.</summary>
    [Fact]
    public void ARefusedRequestStartsTheGameAnew()
    {
        using var game = new StartedGame();
        var field = WorldController.Instance!.Home!.PlayerMap.PlayerEntities.OfType<FarmEntityBehaviour>().First();
        new Status.UpdateNickname { nickname = "Ada" }.Run();
        var refused = new Recipes.CollectRecipe { building = field.SceneId };
        refused.Run();
        Assert.Equal(RequestState.Error, refused.state);

        game.App.Click(game.WaitForQuestion());
        game.App.Until(() => Initialization.Initialized && ScreenController.Instance.Peek() is MainScreen);
        Assert.Equal("Ada", Status.InstanceReadonly.nickname);
        Assert.NotSame(field, WorldController.Instance!.Home!.PlayerMap.GetEntity(field.SceneId));
    }
}
