namespace Corvane;

/// <summary>Gives the shared logic access to the host's services, such as accounts, payments, analytics and timed events.</summary>
public interface IServiceLocator
{
    /// <summary>Returns the service of this type. Throws a <see cref="KeyNotFoundException"/> if it isn't registered.</summary>
    T Resolve<T>() where T : class;

    T ResolveScoped<T>(object scope) where T : class;
}
