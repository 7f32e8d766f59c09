namespace Corvane;

/// <summary>Listens to several modules. Its callback runs only once for each request, even if the request changes several of the modules.</summary>
/// <remarks>
/// <para>For example, this calls <c>Refresh</c> now, and then after each request that changes the wallet or the quests:</para>
/// <code>
/// var changes = new ClientProfile.ModulesSubscriber(Refresh).To&lt;Inventory&gt;().To&lt;Quests&gt;().Subscribe();
/// </code>
/// <para>When the subscriber is no longer needed, dispose it. This stops it and removes its modules.</para>
/// </remarks>
public interface IModulesSubscriber : IDisposable
{
    /// <summary>Adds a module to listen to. Takes effect with the next <see cref="Subscribe"/>.</summary>
    IModulesSubscriber To<T>() where T : Module<T>;

    /// <summary>
    /// Adds a number to listen to, such as the player's level, which the filter <typeparamref name="TK"/> calculates from a module. Takes effect with the
    /// next <see cref="Subscribe"/>.
    /// </summary>
    IModulesSubscriber To<T, TK>() where T : Module<T> where TK : Module<T>.Filter<TK>, new();

    /// <summary>Starts to listen to all modules that were added until now. If the profile is loaded, also calls back now. Returns this subscriber.</summary>
    IModulesSubscriber Subscribe();

    /// <summary>Stops listening. <see cref="Subscribe"/> can then start again with the same modules.</summary>
    void Unsubscribe();
}
