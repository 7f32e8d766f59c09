namespace Corvane;

/// <summary>The settings of a host.</summary>
public interface IContextConfigurations
{
    /// <summary>Returns the host's settings of this type, or null if there are none.</summary>
    T? Resolve<T>() where T : class;

    /// <summary>Returns the setting with this name. Throws a <see cref="KeyNotFoundException"/> if it is missing.</summary>
    T Get<T>(string name);
}
