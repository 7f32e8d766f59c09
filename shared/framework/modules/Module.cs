using MongoDB.Bson;

namespace Corvane;

/// <summary>
/// The data and rules of one feature in a player's profile. The data is stored as one BSON document under the name
/// of the class.
/// </summary>
/// <remarks>
/// Members that an old document lacks are null after reading, even if the constructor sets them.
/// <see cref="Deserialize"/> must create them.
/// </remarks>
[SharedSerializable, MapSubTypes(typeof(Module)), InitializeTypeWithChildren]
public abstract class Module : IChangeEvent
{
    static readonly List<Action> EventClearCalls = [() => AnyModuleChange = null];
    static (string name, Type type, int priority)[]? s_priorities;

    /// <summary>Whether the module may have changed. It is only stored and sent if its document differs from the stored one.</summary>
    [NonSerialized] public bool markedAsDirty;

    /// <summary>The version of the module's data format.</summary>
    public int v { get; internal set; }

    /// <summary>The name of the module's class, which is also the key of its document in the profile.</summary>
    public string name => GetModuleName(GetType());

    /// <summary>All module classes by name, in a fixed order.</summary>
    public static IReadOnlyDictionary<string, Type> Modules => ReflectionInitialization.GetSubTypes(typeof(Module));

    /// <summary>A new array with the entries of <see cref="Modules"/>.</summary>
    public static (string name, Type type)[] allModules => [.. Modules.Select(entry => (entry.Key, entry.Value))];

    /// <summary>All module classes in the order in which profiles load them: by priority, then as in <see cref="Modules"/>.</summary>
    /// <remarks>Modules with a higher priority are ready when the others are loaded. For example, these can depend on the player's experiments.</remarks>
    public static IReadOnlyList<(string name, Type type, int priority)> prioritiesModule =>
        s_priorities ??= [.. allModules
            .Select(entry => (entry.name, entry.type, priority: ReflectionInitialization.ModulePriority(entry.type)))
            .OrderByDescending(entry => entry.priority)];

    /// <summary>Raised on the client when the server has sent changed modules. The threads of client and server may add listeners at the same time.</summary>
    public static event Action? AnyModuleChange;

    /// <summary>Raised when the module has changed. A new listener is also called at once, so that it can show the current state.</summary>
    /// <remarks><see cref="Module{T}"/>, from which all modules derive, overrides this event. The base class keeps no listeners.</remarks>
    public virtual event Action OnChange
    {
        add => value();
        remove { }
    }

    public static bool ModuleExists(string key) => Modules.ContainsKey(key);

    public static Type? GetModuleType(string name) => Modules.GetValueOrDefault(name);

    public static string GetModuleName(Type type) => type.Name;

    /// <summary>Sends an event to the modules of the current profile that observe it, as part of the running request.</summary>
    public static void DispatchServerEvent<T>(T data) where T : IServerEvent => Profile.current!.DispatchServerEvent(data);

    public static void ProfileChanged() => AnyModuleChange?.Invoke();

    /// <summary>Removes all listeners of all modules. Called when the game restarts.</summary>
    public static void ClearAllEventListeners()
    {
        Action[] calls;
        lock (EventClearCalls)
            calls = [.. EventClearCalls];
        foreach (var clear in calls)
            clear();
    }

    /// <summary>Converts the module from the data format of a stored document to the current one. Called only if their versions differ.</summary>
    /// <param name="version">The version of the current format.</param>
    /// <param name="source">The stored document.</param>
    /// <exception cref="DowngradeException">The document is newer than the code.</exception>
    public void Migrate(int version, RawBsonDocument source)
    {
        Logger.Current.LogWarning($"Migrate {name} from {v} to {version}");
        if (version < v)
            throw new DowngradeException($"Module {name} downgrade from {v} to {version}");
        if (version == v)
            return;
        MigrateInternal(version, source);
        v = version;
    }

    /// <summary>Initializes a new module. Called when a server creates the module for a profile that doesn't have it.</summary>
    public virtual void ServerCreate() { }

    /// <summary>
    /// Called after the module was created, loaded or patched. Derived classes create missing members and repair
    /// invalid values here.
    /// </summary>
    public virtual void Deserialize(SerializeMode mode) { }

    /// <summary>Calls the listeners of <see cref="OnChange"/>. Called on the client after a request or the server has changed the module.</summary>
    /// <remarks>Overrides also call the listeners of single elements, such as one building in the town.</remarks>
    public virtual void NotifyChanges() { }

    /// <summary>Converts data from version <see cref="v"/> to <paramref name="version"/>.</summary>
    protected virtual void MigrateInternal(int version, RawBsonDocument source) { }

    /// <summary>
    /// Adds a callback that <see cref="ClearAllEventListeners"/> calls. Each module class and each filter registers one that removes its
    /// listeners.
    /// </summary>
    private protected static void AddClearCall(Action clear)
    {
        lock (EventClearCalls)
            EventClearCalls.Add(clear);
    }
}
