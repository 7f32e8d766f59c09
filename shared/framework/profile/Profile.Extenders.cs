namespace Corvane;

// The profile's extenders: services that exist once per profile, but aren't stored with it. GlobalDataExtender, for example, keeps the global data as it
// was at login.
public abstract partial class Profile
{
    readonly OrderedDictionary<Type, RuntimeExtender> _extenders = new();

    /// <summary>Returns the profile's extender of class <typeparamref name="T"/>. Throws if there is none.</summary>
    public T GetExtender<T>() where T : RuntimeExtender => (T)_extenders[typeof(T)];

    /// <summary>Returns all extenders that have or implement type <typeparamref name="T"/>.</summary>
    public IEnumerable<T> Extenders<T>() => _extenders.Values.OfType<T>();

    /// <summary>Tells the extenders that the profile's modules are loaded.</summary>
    public void ReadyExtenders()
    {
        foreach (var extender in _extenders.Values)
            extender.Ready();
    }

    /// <summary>Creates an instance of each <see cref="RuntimeExtender"/> class for this kind of profile, ordered by full name.</summary>
    /// <remarks>Called when the profile is created. It has no modules yet, so extenders that need some wait for <see cref="ReadyExtenders"/>.</remarks>
    /// <typeparam name="T"><see cref="IServerExtender"/> or <see cref="IClientExtender"/>.</typeparam>
    protected void InitializeExtenders<T>() where T : IRuntimeExtender
    {
        var types = RuntimeExtender.Extenders.Values
            .Where(type => type.IsAssignableTo(typeof(T)))
            .OrderBy(type => type.FullName, StringComparer.Ordinal);
        foreach (var type in types)
            _extenders[type] = (RuntimeExtender)Activator.CreateInstance(type)!;
        foreach (var extender in _extenders.Values)
            extender.Initialize(this);
    }
}
