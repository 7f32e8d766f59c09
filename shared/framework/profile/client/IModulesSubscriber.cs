namespace Corvane;

/// <summary>Listens to several modules. Calls back at once if the profile is loaded, and then once for each request that changes them.</summary>
public interface IModulesSubscriber : IDisposable
{
    /// <summary>Adds a module to listen to. Takes effect with the next <see cref="Subscribe"/>.</summary>
    IModulesSubscriber To<T>() where T : Module<T>;

    /// <summary>
    /// Adds a number to listen to, which the filter <typeparamref name="TK"/> calculates from a module. Takes effect with the next
    /// <see cref="Subscribe"/>.
    /// </summary>
    IModulesSubscriber To<T, TK>() where T : Module<T> where TK : Module<T>.Filter<TK>, new();

    IModulesSubscriber Subscribe();

    void Unsubscribe();
}
