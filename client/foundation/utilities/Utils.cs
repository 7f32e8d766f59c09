namespace Corvane;

/// <summary>Small helpers that fit into no other class. Another part of this class converts texts.</summary>
public static partial class Utils
{
    /// <summary>Sets a variable to null and returns its previous value: <c>Utils.Take(ref _callback)?.Invoke()</c>.</summary>
    public static T? Take<T>(ref T? variable) where T : class => Interlocked.Exchange(ref variable, null);

    /// <summary>Returns how long it takes to move along a line of points, in seconds.</summary>
    /// <param name="speed">The distance per second, in the units of the points.</param>
    public static float GetMoveDuration(IReadOnlyList<Vector3> points, float speed)
    {
        float length = points.Zip(points.Skip(1), Vector3.Distance).Sum();
        return length / speed;
    }

    /// <summary>Returns the only instance of a component that must survive restarts of the game. Creates it if necessary.</summary>
    public static T GetGlobalScript<T>() where T : Component, new()
    {
        const string name = "Global scripts";
        var scene = App.Scenes.Persistent;
        var holder = scene.Roots.FirstOrDefault(root => root.Name == name) ?? scene.Add(new SceneObject(name));
        return holder.GetOrAdd<T>();
    }
}
