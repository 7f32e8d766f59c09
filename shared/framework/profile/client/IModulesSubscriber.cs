namespace Corvane;

/// <summary>Follows several modules and calls back once for all that one request changed in them.</summary>
public interface IModulesSubscriber : IDisposable
{
    /// <summary>Also follows module <typeparamref name="T"/>, from the next <see cref="Subscribe"/> on.</summary>
    IModulesSubscriber To<T>() where T : Module<T>;

    /// <summary>Also follows the value <typeparamref name="TK"/> of module <typeparamref name="T"/>.</summary>
    IModulesSubscriber To<T, TK>() where T : Module<T> where TK : Module<T>.Filter<TK>, new();

    IModulesSubscriber Subscribe();

    void Unsubscribe();
}
