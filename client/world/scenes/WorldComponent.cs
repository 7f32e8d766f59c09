namespace Corvane.World;

/// <inheritdoc/>
/// <typeparam name="T">The derived class itself, by which the component is found.</typeparam>
public abstract class WorldComponent<T> : WorldComponentT where T : WorldComponent<T>
{
    public sealed override Type Type => typeof(T);

    /// <param name="scene">The scene to search. Null means the current one.</param>
    /// <returns>The component, or null if the scene has none.</returns>
    public static T? Get(GameScene? scene = null) => (scene ?? WorldController.Instance?.CurrentScene)?.WorldComponent<T>();

    /// <summary>Returns the component as soon as it has loaded, or null if the scene has none.</summary>
    /// <param name="waiter">The component that waits.</param>
    /// <param name="scene">The scene to search. Null means the current one.</param>
    public static async Task<T?> GetAsync(WorldComponentT waiter, GameScene? scene = null)
    {
        var component = Get(scene);
        if (component != null)
            await component.WaitLoadScene(waiter);
        return component;
    }
}
