namespace Corvane;

/// <summary>The settings of a host.</summary>
public interface IContextConfigurations
{
    /// <summary>The host's settings of that type, or none.</summary>
    T? Resolve<T>() where T : class;

    /// <summary>The setting of that name; a missing one fails with a <see cref="KeyNotFoundException"/>.</summary>
    T Get<T>(string name);
}
