namespace Corvane.World;

/// <inheritdoc/>
/// <typeparam name="T">The derived class itself, by which the component is found.</typeparam>
public abstract class WorldComponent<T> : WorldComponentT where T : WorldComponent<T>
{
    public sealed override Type Type => typeof(T);

    /// <summary>Returns the component of a scene, or of the current one if it is null. Returns null if the scene has none.</summary>
    public static T? Get(GameScene? scene = null) => (scene ?? WorldController.Instance?.CurrentScene)?.WorldComponent<T>();

    /// <summary>Returns the component as soon as it has loaded, or null if the scene has none.</summary>
    public static async Task<T?> GetAsync(WorldComponentT waiter, GameScene? scene = null)
    {
        var component = Get(scene);
        if (component != null)
            await component.WaitLoadScene(waiter);
        return component;
    }
}
