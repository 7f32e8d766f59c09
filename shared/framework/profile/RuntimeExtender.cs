namespace Corvane;

/// <summary>A service that exists once per profile.</summary>
/// <remarks>
/// Server profiles create the classes that implement <see cref="IServerExtender"/>, client profiles those that implement <see cref="IClientExtender"/>.
/// </remarks>
[MapSubTypes(typeof(RuntimeExtender))]
public abstract class RuntimeExtender : IRuntimeExtender, IDisposable
{
    public static IReadOnlyDictionary<string, Type> Extenders => ReflectionInitialization.GetSubTypes(typeof(RuntimeExtender));

    public abstract void Initialize(Profile profile);

    /// <summary>Called after the profile's modules were loaded.</summary>
    public abstract void Ready();

    public abstract void Dispose();
}

public interface IRuntimeExtender;

/// <summary>Marks an extender that is created for server profiles.</summary>
public interface IServerExtender : IRuntimeExtender;

/// <summary>Marks an extender that is created for client profiles.</summary>
public interface IClientExtender : IRuntimeExtender;
