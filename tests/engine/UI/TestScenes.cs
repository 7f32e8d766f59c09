using Engine.Testing;

namespace Engine.Tests.UI;

static class TestScenes
{
    /// <summary>Puts a component into a scene of its own.</summary>
    public static T Add<T>(this TestApp app, T root) where T : Component => App.Scenes.Create("Test").Add(root);
}
