namespace Corvane;

/// <summary>The client's copy of the profile, on which it predicts the results of requests. Only the main thread uses it.</summary>
public sealed partial class ClientProfile : Profile
{
    readonly ClientClock _clock;

    public ClientProfile() : this(new()) { }

    internal ClientProfile(ClientClock clock)
    {
        _clock = clock;
        InitializeExtenders<IClientExtender>();
    }

    /// <summary>Whether the server has sent the profile.</summary>
    public bool initialized { get; private set; }

    public override string? id => source.Id;

    public override Timestamp time => _clock.Time;

    public override string? hash
    {
        get => source.Hash;
        set => source.Hash = value;
    }

    /// <inheritdoc/>
    /// <remarks>Throws if the module doesn't exist. Only servers create modules.</remarks>
    public override Module GetModule(Type? type, bool readOnly)
    {
        if (type == null || !activeModules.TryGetValue(type, out var module))
            throw new InvalidOperationException($"Module of type {type?.FullName} does not exists on the server");
        if (!readOnly)
            MarkAsDirty(module);
        return module;
    }

    public override bool HasModule(Type type) => activeModules.ContainsKey(type);

    /// <inheritdoc cref="ClientClock.SyncWithServerTime"/>
    public void SyncWithServerTime(Timestamp currentServerTime, bool force, bool frozen) =>
        _clock.SyncWithServerTime(currentServerTime, force, frozen);

    /// <inheritdoc cref="ClientClock.UpdateCurrentFrameTime"/>
    public bool UpdateCurrentFrameTime() => _clock.UpdateCurrentFrameTime();

    /// <summary>Restores a module from its stored document after a failed change. The instance stays the same, because other objects refer to it.</summary>
    void RestoreModule(Module module)
    {
        ReadModule(module, source[module.name]!);
        module.Deserialize(SerializeMode.ClientUpdate);
    }
}
