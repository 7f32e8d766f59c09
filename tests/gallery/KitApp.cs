using Engine.Testing;

namespace Corvane.Gallery.Tests;

/// <summary>Starts the app for tests of the UI kit, without the game.</summary>
static class KitApp
{
    public static TestApp Start()
    {
        var app = TestApp.Start(new() { WindowSize = new(640, 360), TemplateAssemblies = [typeof(Page).Assembly] });
        app.Await(Content.LoadAsync());
        return app;
    }

    /// <summary>Shows parts of the UI kit in a new scene, by default in the middle of the window.</summary>
    public static void Show(params UIComponent[] parts) => App.Scenes.Create("Test").Add(new Canvas { Children = [.. parts] });
}
