namespace Corvane.World;

/// <inheritdoc/>
/// <typeparam name="T">The class itself, by which it is found.</typeparam>
public abstract class WorldComponent<T> : WorldComponentT where T : WorldComponent<T>
{
    public sealed override Type Type => typeof(T);

    /// <param name="scene">Null asks the one that is shown.</param>
    /// <returns>Null when the scene has no such component.</returns>
    public static T? Get(GameScene? scene = null) => (scene ?? WorldController.Instance?.CurrentScene)?.WorldComponent<T>();

    /// <summary>Waits until it has loaded.</summary>
    /// <param name="waiter">The component that asks.</param>
    /// <param name="scene">Null asks the one that is shown.</param>
    public static async Task<T?> GetAsync(WorldComponentT waiter, GameScene? scene = null)
    {
        var component = Get(scene);
        if (component != null)
            await component.WaitLoadScene(waiter);
        return component;
    }
}
