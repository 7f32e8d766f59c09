using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class WorldComponentTests
{
    /// <summary>The scene is destroyed while it is loading. That must not be logged as an error.</summary>
    [Fact]
    public void LoadingOfADestroyedSceneIsCancelled()
    {
        using var app = TestApp.Start();
        var component = App.Scenes.Create("Place").Add(new SlowlyLoadedComponent());
        var loading = component.LoadScene(null!);
        component.DestroyObject();
        app.Frames();
        component.Land.SetResult();
        app.Until(() => loading.IsCompleted);
        Assert.True(loading.IsCanceled);
    }

    /// <summary>A part of a scene that waits for its land, and then adds an object.</summary>
    sealed class SlowlyLoadedComponent : WorldComponent<SlowlyLoadedComponent>
    {
        public TaskCompletionSource Land { get; } = new();

        protected override async Task OnLoadScene()
        {
            await Land.Task;
            Object.AddChild(new SlowlyLoadedComponent());
        }
    }
}
