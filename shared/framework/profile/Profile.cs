namespace Corvane;

/// <summary>The state of one player: the stored documents, and the modules that were created from them.</summary>
/// <remarks>Each thread has at most one current profile, which requests read and change.</remarks>
public abstract partial class Profile
{
    /// <summary>The profile that the current thread works on, or null. On servers, <see cref="ProfileScope"/> sets it, also after each await.</summary>
    [ThreadStatic] public static Profile? current;

    /// <summary>The modules that were created from <see cref="source"/>. Requests change them first, and a save then writes them back.</summary>
    protected readonly OrderedDictionary<Type, Module> activeModules = new();

    /// <summary>The stored documents of all modules. Changes in the active modules appear here only after the next save.</summary>
    public ProfileData source { get; protected set; } = new() { Data = new() };

    public abstract string? id { get; }

    /// <summary>The profile's game time.</summary>
    public abstract Timestamp time { get; }

    /// <summary>The id of the profile's state, the same on client and server. Outdated on the client after a request that only the server has run.</summary>
    public abstract string? hash { get; set; }

    /// <summary>The current thread's profile, which must be a client profile. Otherwise the property throws.</summary>
    public static ClientProfile clientProfile =>
        current as ClientProfile ?? throw new InvalidOperationException("This is not a client thread");

    /// <summary>Throws unless the current thread works on a client profile.</summary>
    public static void AssertClient() => _ = clientProfile;

    /// <summary>Throws unless the current thread works on a server profile.</summary>
    public static void AssertServer()
    {
        if (current is not ServerProfile)
            throw new InvalidOperationException("This is not a server thread");
    }

    /// <summary>Returns the player's module of this type. Marks it as changed, unless <paramref name="readOnly"/> is true.</summary>
    /// <param name="type">The class of the module. If it is null, the method throws an exception.</param>
    public abstract Module GetModule(Type? type, bool readOnly);

    public Module GetModule(string name, bool readOnly) => GetModule(Module.GetModuleType(name), readOnly);

    public T? GetModule<T>(bool readOnly) where T : Module => GetModule(typeof(T), readOnly) as T;

    /// <summary>Returns whether the module exists. On a client, that is only the case after the profile was loaded.</summary>
    public virtual bool HasModule(Type type) => true;

    /// <summary>Marks a module as changed, so that the next save writes it.</summary>
    public virtual void MarkAsDirty(Module module) => module.markedAsDirty = true;

    /// <summary>Runs a part of a request. If that part throws, its changes are undone, so that the request can catch the exception and continue.</summary>
    /// <remarks>Only servers can undo changes. Other profiles just run the part.</remarks>
    public virtual void DoOrUndo(Action part) => part();
}
