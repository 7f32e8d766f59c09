using MongoDB.Bson;

namespace Corvane;

/// <summary>
/// One feature's share of a player's profile, stored as one BSON document under the name of its class.
/// The same classes run in the client, which predicts, and on the server, which decides.
/// </summary>
/// <remarks>
/// A member that an older document lacks reads as null, even if the constructor made it. Every module makes such
/// members anew in its <see cref="Deserialize"/> hook.
/// </remarks>
[SharedSerializable, MapSubTypes(typeof(Module)), InitializeTypeWithChildren]
public abstract class Module : IChangeEvent
{
    static readonly List<Action> EventClearCalls = [() => s_anyModuleChange = null];
    static Action? s_anyModuleChange;
    static (string name, Type type, int priority)[]? s_priorities;

    /// <summary>
    /// The module may have changed since the mark was last cleared. Only a candidate: a patch carries it if its
    /// document differs.
    /// </summary>
    [NonSerialized] public bool markedAsDirty;

    /// <summary>The version of the data that the module holds.</summary>
    public int v { get; internal set; }

    /// <summary>The key of the module's document in the profile.</summary>
    public string name => GetModuleName(GetType());

    /// <summary>Every module class by its name, in the order of the registry.</summary>
    public static IReadOnlyDictionary<string, Type> Modules => ReflectionInitialization.GetSubTypes(typeof(Module));

    public static (string name, Type type)[] allModules => [.. Modules.Select(entry => (entry.Key, entry.Value))];

    /// <summary>Every module in the order in which a profile loads them.</summary>
    public static IReadOnlyList<(string name, Type type, int priority)> prioritiesModule =>
        s_priorities ??= [.. allModules
            .Select(entry => (entry.name, entry.type, priority: ReflectionInitialization.ModulePriority(entry.type)))
            .OrderByDescending(entry => entry.priority)];

    /// <summary>The client applied a server patch.</summary>
    public static event Action AnyModuleChange
    {
        add => Exchange(listeners => listeners + value);
        remove => Exchange(listeners => listeners - value);
    }

    /// <summary>This module changed. A plain module calls back once, at once, and keeps nothing.</summary>
    public virtual event Action OnChange
    {
        add => value();
        remove { }
    }

    public static bool ModuleExists(string key) => Modules.ContainsKey(key);

    public static Type? GetModuleType(string name) => Modules.GetValueOrDefault(name);

    public static string GetModuleName(Type type) => type.Name;

    /// <summary>Passes an event to the other modules of the current profile, within the running request.</summary>
    public static void DispatchServerEvent<T>(T data) where T : IServerEvent => Profile.current!.DispatchServerEvent(data);

    public static void ProfileChanged() => s_anyModuleChange?.Invoke();

    /// <summary>Drops every listener of every module. A restart of the game does it.</summary>
    public static void ClearAllEventListeners()
    {
        Action[] calls;
        lock (EventClearCalls)
            calls = [.. EventClearCalls];
        foreach (var clear in calls)
            clear();
    }

    /// <summary>Brings freshly read data up to the version of the code.</summary>
    /// <param name="version">The code's version.</param>
    /// <param name="source">The document as it was stored.</param>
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

    /// <summary>Runs once, when a server makes the module for a profile that has none.</summary>
    public virtual void ServerCreate() { }

    /// <summary>Runs after the module's data was loaded or patched.</summary>
    public virtual void Deserialize(SerializeMode mode) { }

    public virtual void NotifyChanges() { }

    /// <summary>Converts data of version <see cref="v"/> to <paramref name="version"/>.</summary>
    protected virtual void MigrateInternal(int version, RawBsonDocument source) { }

    /// <summary>Each class with listeners of its own says here how to drop them.</summary>
    private protected static void AddClearCall(Action clear)
    {
        lock (EventClearCalls)
            EventClearCalls.Add(clear);
    }

    /// <summary>Both halves of the game may subscribe at the same time.</summary>
    static void Exchange(Func<Action?, Action?> change)
    {
        Action? before;
        do
            before = s_anyModuleChange;
        while (Interlocked.CompareExchange(ref s_anyModuleChange, change(before), before) != before);
    }
}
