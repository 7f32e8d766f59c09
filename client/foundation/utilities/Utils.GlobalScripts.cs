namespace Corvane;

public static partial class Utils
{
    /// <summary>Returns the only instance of a component that exists as long as the app. Creates it if necessary.</summary>
    public static T GetGlobalScript<T>() where T : Component, new()
    {
        const string name = "Global scripts";
        var scene = App.Scenes.Persistent;
        var holder = scene.Roots.FirstOrDefault(root => root.Name == name) ?? scene.Add(new SceneObject(name));
        return holder.GetOrAdd<T>();
    }
}
