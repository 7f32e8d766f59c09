namespace Corvane;

/// <summary>The services that a host offers to the rules: accounts, payments, statistics, timed events.</summary>
public interface IServiceLocator
{
    /// <summary>The service of that type. One that was never registered fails with a <see cref="KeyNotFoundException"/>.</summary>
    T Resolve<T>() where T : class;

    T ResolveScoped<T>(object scope) where T : class;
}
