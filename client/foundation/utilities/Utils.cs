namespace Corvane;

public static partial class Utils
{
    /// <summary>The one component of its kind that lives as long as the app.</summary>
    public static T GetGlobalScript<T>() where T : Component, new()
    {
        const string Name = "Global scripts";
        var holder = App.Scenes.Persistent.Roots.FirstOrDefault(root => root.Name == Name) ?? App.Scenes.Persistent.Add(new SceneObject(Name));
        return holder.Get<T>() ?? holder.Add(new T());
    }
}
