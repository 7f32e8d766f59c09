using Engine.Testing;

namespace Engine.Tests.UI;

static class TestScenes
{
    /// <summary>Adds a component to a new scene and returns it.</summary>
    public static T Add<T>(this TestApp app, T root) where T : Component => App.Scenes.Create("Test").Add(root);
}
