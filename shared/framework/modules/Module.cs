using MongoDB.Bson;

namespace Corvane;

/// <summary>
/// The data and rules of one feature in a player's profile. The data is stored as one BSON document under the name
/// of the class.
/// </summary>
/// <remarks>
/// Members that an old document lacks are null, 0 or empty after reading, even if the constructor sets them.
/// <see cref="Deserialize"/> must set them, for example with <c>flowers ??= new();</c>.
/// The other parts of this class contain the list of all modules, and the events for all of them.
/// </remarks>
[SharedSerializable, MapSubTypes(typeof(Module)), InitializeTypeWithChildren]
public abstract partial class Module : IChangeEvent
{
    /// <summary>Whether the module may have changed. It is only stored and sent if its document differs from the stored one.</summary>
    /// <remarks>
    /// Call <see cref="Profile.MarkAsDirty"/> instead of setting this mark, because servers also keep a list of the marked modules. Servers reset the mark when
    /// they store the module, clients before they predict a request.
    /// </remarks>
    [NonSerialized] public bool markedAsDirty;

    /// <summary>The version of the data format in which the module is stored. New modules get that of their <see cref="ModuleVersionAttribute"/>.</summary>
    /// <remarks>When a server reads an old document, <see cref="Migrate"/> converts the module to the current version.</remarks>
    public int v { get; internal set; }

    /// <summary>The name of the module's class, which is also the key of its document in the profile.</summary>
    public string name => GetModuleName(GetType());

    /// <summary>Raised when the module has changed. A new listener is also called at once, so that it can show the current state.</summary>
    /// <remarks>
    /// All modules derive from <see cref="Module{T}"/>, which overrides this event, keeps the listeners and calls them. This class alone never raises the
    /// event, so it has nothing to keep.
    /// </remarks>
    public virtual event Action OnChange
    {
        add => value();
        remove { }
    }

    /// <summary>Sends an event to the modules of the current profile that observe it, as part of the running request.</summary>
    public static void DispatchServerEvent<T>(T data) where T : IServerEvent => Profile.current!.DispatchServerEvent(data);

    /// <summary>Converts the module from the data format of its stored document to the current one.</summary>
    /// <param name="version">The version of the current format.</param>
    /// <param name="source">The stored document.</param>
    /// <exception cref="DowngradeException">The document is newer than the code.</exception>
    public void Migrate(int version, RawBsonDocument source)
    {
        int storedVersion = v;
        if (storedVersion == version)
            return;
        Logger.Current.LogWarning($"Migrate {name} from {storedVersion} to {version}");
        if (storedVersion > version)
            throw new DowngradeException($"Module {name} downgrade from {storedVersion} to {version}");
        MigrateInternal(version, source);
        v = version;
    }

    /// <summary>Initializes a new module. Called when a server creates the module for a profile that doesn't have it.</summary>
    public virtual void ServerCreate() { }

    /// <summary>Completes a module that was just created, loaded or patched: derived classes create missing members and repair invalid values here.</summary>
    /// <param name="mode">The situation in which the method is called. For example, some repairs are only made on servers.</param>
    public virtual void Deserialize(SerializeMode mode) { }

    /// <summary>Calls the listeners of <see cref="OnChange"/>. Called on the client, usually when the module has changed.</summary>
    /// <remarks>Overrides also call the listeners of single elements, such as one production building on the farm.</remarks>
    public virtual void NotifyChanges() { }

    /// <summary>Converts the module's data to a newer format. Meanwhile, <see cref="v"/> is still the version of the stored document.</summary>
    /// <param name="version">The version of the newer format.</param>
    /// <param name="source">The stored document, for values that the module's class can no longer read.</param>
    protected virtual void MigrateInternal(int version, RawBsonDocument source) { }
}
