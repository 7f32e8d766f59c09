using Corvane.Gui;
using Corvane.Modules;
using Engine.Testing;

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

        var question = default(Button);
        Assert.Throws<LoggedErrorException>(() => game.App.Until(() => (question = Engine.App.Scenes.Persistent.Get<Button>()) != null));
        game.App.Until(() => (question = Engine.App.Scenes.Persistent.Get<Button>()) != null);
        game.App.Click(question!.Rect);
        game.App.Until(() => Initialization.Initialized && ScreenController.Instance.Peek() is MainScreen);
        Assert.Equal("Ada", Status.InstanceReadonly.nickname);
        Assert.NotSame(field, WorldController.Instance!.Home!.PlayerMap.GetEntity(field.SceneId));
    }
}
