using MongoDB.Bson;

namespace Corvane;

// Prepares the profile for each message: sets its clock and, before the first message, brings its modules up to date.
public sealed partial class ServerProfile
{
    Timestamp _profileCurrentTime;

    /// <summary>Whether the modules are up to date, so that only the clock must be set.</summary>
    bool _inited;

    public override Timestamp time => _profileCurrentTime;

    /// <summary>The present time of the profile's clock. In contrast, <see cref="time"/> stays the same while a command runs.</summary>
    public Timestamp realTime => status?.GetRealtime() ?? GameTime.realtime;

    /// <summary>The profile's status module, or null before the first call of <see cref="Activated"/>.</summary>
    public IStatusModule? status { get; private set; }

    /// <summary>Returns <see cref="time"/> as a number, for messages.</summary>
    public int GetGameTime() => time.value;

    /// <summary>Prepares the profile for a command.</summary>
    public void Activated(Timestamp requestTime)
    {
        _requestTransactionId = null;
        status ??= GetStatusModule();
        EventReceiver ??= SharedLogicCore.Instance?.ServiceLocator?.Resolve<IStatisticEventReceiver>();
        // Sets the clock before other modules are loaded, because loading corrects times that are too far ahead of it.
        status.ValidateTime(ref _profileCurrentTime, requestTime);
        if (_inited)
            return;
        if (WasClockAhead)
            EndAllWaits();
        UpdateModules(status);
        DeleteRemovedModules();
        ReadyExtenders();
        _inited = true;
    }

    IStatusModule GetStatusModule() => (IStatusModule)GetModule("Status", readOnly: false);

    /// <summary>Creates missing modules, converts outdated ones, and loads those marked with <see cref="InitModuleAttribute"/>.</summary>
    /// <remarks>If another build loaded the profile last, loads all modules, so that the next save stores them in the format of this build.</remarks>
    void UpdateModules(IStatusModule statusModule)
    {
        int build = SharedLogicCore.Instance?.Version?.PipelineId ?? 0;
        bool isSameBuild = statusModule.serverVersion == build;
        foreach (var (name, type, _) in Module.prioritiesModule)
        {
            bool mustLoad = !isSameBuild || ReflectionInitialization.NeedInitModule(type) || !IsCurrent(source[name], type);
            if (mustLoad)
                LoadForSave(type);
        }
        if (!isSameBuild)
            statusModule.serverVersion = build;
    }

    /// <summary>Loads a module, or creates it if the profile has none. The next save stores it in the format of this build.</summary>
    void LoadForSave(Type type) => GetModule(type, readOnly: false);

    /// <summary>Returns whether a document exists and has the current format of its module.</summary>
    static bool IsCurrent(byte[]? document, Type type) =>
        document != null
        && new RawBsonDocument(document).GetValue("v", 0).ToInt32() == ReflectionInitialization.GetModuleVersion(type);

    /// <summary>Deletes the documents of modules that the game no longer has.</summary>
    /// <remarks>These modules can't be newer than the game, because the host must have refused such profiles with <see cref="NewerBuild"/>.</remarks>
    void DeleteRemovedModules()
    {
        foreach (string name in source.Data!.Keys.Where(name => !Module.ModuleExists(name)).ToArray())
            source.Data.Remove(name);
    }
}
