using MongoDB.Bson;

namespace Corvane;

// Prepares the profile for each message: sets its clock and, before the first message, updates its modules.
public sealed partial class ServerProfile
{
    /// <summary>How far the clock can be set back without consequences.</summary>
    /// <remarks>After a larger step, the next login ends all waiting times, because they would take too long.</remarks>
    public static readonly Duration ClockTolerance = Duration.Minutes(10);

    Timestamp _profileCurrentTime;

    /// <summary>Whether the first message has already updated the modules.</summary>
    bool _inited;

    public override Timestamp time => _profileCurrentTime;

    public Timestamp realTime => status?.GetRealtime() ?? GameTime.realtime;

    /// <summary>The profile's status module, or null before the first call of <see cref="Activated"/>.</summary>
    public IStatusModule? status { get; private set; }

    public int GetGameTime() => time.value;

    /// <summary>Prepares the profile for a command. The first call also updates old modules and creates missing ones.</summary>
    public void Activated(Timestamp requestTime)
    {
        _requestTransactionId = null;
        status ??= GetStatusModule();
        EventReceiver ??= SharedLogicCore.Instance?.ServiceLocator?.Resolve<IStatisticEventReceiver>();
        status.ValidateTime(ref _profileCurrentTime, requestTime);
        if (_inited)
            return;
        if (status.latestTime - time > ClockTolerance)
            EndAllWaits();
        UpdateStoredModules(status);
        ReadyExtenders();
        _inited = true;
    }

    IStatusModule GetStatusModule() => (IStatusModule)GetModule("Status", readOnly: false);

    /// <summary>Ends all waiting times of the player, such as for construction.</summary>
    /// <remarks>Called if the profile's last saved time is in the future, so that the remaining times can't be calculated.</remarks>
    void EndAllWaits()
    {
        Logger.Current.LogWarning($"The clock was ahead until {status!.latestTime}, so everything that the player waits for ends now");
        var usual = longestWait;
        // Reading a module corrects all times that lie further in the future than the longest wait. With zero, these are all times after now.
        longestWait = Duration.Zero;
        foreach (var (_, type, _) in Module.prioritiesModule)
        {
            Unload(type);
            GetModule(type, readOnly: false);
        }
        // Start times in the future have thereby become the current time. What began then must count as finished, so it gets a start time long ago.
        foreach (var module in activeModules.Values.OfType<IStoresStartTimes>())
            module.CorrectStartTimes(start => start == time ? time - usual : start);
        status = GetStatusModule();
        longestWait = usual;
    }

    /// <summary>Creates missing modules, updates outdated ones, and loads those marked with <see cref="InitModuleAttribute"/>.</summary>
    /// <remarks>If another build loaded the profile last, loads all modules, so that the next save stores them in the format of this build.</remarks>
    void UpdateStoredModules(IStatusModule statusModule)
    {
        int pipelineId = SharedLogicCore.Instance?.Version?.PipelineId ?? 0;
        bool sameBuild = statusModule.serverVersion == pipelineId;
        foreach (var (name, type, _) in Module.prioritiesModule)
            if (!sameBuild || ReflectionInitialization.NeedInitModule(type) || !IsCurrent(source[name], type))
                GetModule(type, readOnly: false);
        if (!sameBuild)
            statusModule.serverVersion = pipelineId;
        foreach (string name in source.Data!.Keys.Where(name => !Module.ModuleExists(name)).ToArray())
            source.Data.Remove(name);
    }

    /// <summary>Returns whether a document exists and has the current format of its module.</summary>
    static bool IsCurrent(byte[]? document, Type type) =>
        document != null
        && new RawBsonDocument(document).GetValue("v", 0).ToInt32() == ReflectionInitialization.GetModuleVersion(type);
}
