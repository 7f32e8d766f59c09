namespace Corvane;

/// <summary>A service that lives and dies with one profile. Its markers say on which side it is created.</summary>
[MapSubTypes(typeof(RuntimeExtender))]
public abstract class RuntimeExtender : IRuntimeExtender, IDisposable
{
    public static IReadOnlyDictionary<string, Type> Extenders => ReflectionInitialization.GetSubTypes(typeof(RuntimeExtender));

    public abstract void Initialize(Profile profile);

    /// <summary>The profile's modules are loaded.</summary>
    public abstract void Ready();

    public abstract void Dispose();
}

public interface IRuntimeExtender;

/// <summary>Marks an extender that server profiles have.</summary>
public interface IServerExtender : IRuntimeExtender;

/// <summary>Marks an extender that client profiles have.</summary>
public interface IClientExtender : IRuntimeExtender;
