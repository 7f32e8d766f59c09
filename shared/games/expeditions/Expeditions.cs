namespace Corvane.Modules;

/// <summary>The player's running expeditions, and the results of those that have ended.</summary>
/// <remarks>This part starts and ends expeditions. Their goals, which the code calls nodes, are in Expeditions.Nodes.cs.</remarks>
public sealed partial class Expeditions : Module<Expeditions>, IModuleValidate
{
    /// <summary>The running expeditions.</summary>
    public ItemCollection<ExpeditionData, ExpeditionProgress> progress { get; internal set; } = new();

    /// <summary>The latest result of each expedition that has ended. It stays here if the expedition runs again.</summary>
    public ItemCollection<ExpeditionData, ExpeditionResult> completed { get; internal set; } = new();

    /// <summary>Whether an expedition is still running although its event isn't running any more.</summary>
    public bool NeedValidate => progress.Keys.Any(HasLostEvent);

    /// <summary>Returns the analytics data of the expedition's event as JSON, or null if no such event is running.</summary>
    public static string? GetEventDetails(ExpeditionData expedition) => Promotions.InstanceReadonly.GetExpeditionEventProgress(expedition)?.AnalyticsGuidJson;

    /// <summary>Returns the state of an expedition. If a completed one is running again, it counts as active.</summary>
    public ExpeditionState GetExpeditionState(ExpeditionData? data)
    {
        if (data is null)
            return ExpeditionState.NotStarted;
        if (progress.ContainsKey(data))
            return ExpeditionState.Active;
        return completed.ContainsKey(data) ? ExpeditionState.Completed : ExpeditionState.NotStarted;
    }

    /// <summary>Whether the expedition has ended at least once. It can be running again.</summary>
    public bool IsExpeditionCompleted(ExpeditionData data) => completed.ContainsKey(data);

    /// <summary>Returns whether the expedition is running, and its progress.</summary>
    public bool TryGetExpeditionProgress(ExpeditionData data, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out ExpeditionProgress? run) =>
        progress.TryGetValue(data, out run);

    /// <summary>Starts an expedition. Fails the request if it is already running or its requirements aren't met.</summary>
    /// <param name="expedition">The expedition to start.</param>
    /// <param name="endTime">The time at which the expedition ends, or <see cref="Timestamp.Null"/> if it has no end.</param>
    public void TryStartExpedition(ExpeditionData expedition, Timestamp endTime)
    {
        if (progress.ContainsKey(expedition))
            RequestBase.Fail("Expedition already started");
        // The requirements of an event's expedition are those of the event.
        if (expedition.accessibility == ObjectAccessibility.AutoStart && expedition.GetRequirement() is { } missing)
            RequestBase.Fail($"Cannot start expedition {expedition}: need requirement {missing}");
        progress[expedition] = ExpeditionProgress.Create(expedition, endTime);
    }

    /// <summary>Changes the end of a running expedition because the end of its event has changed.</summary>
    public void UpdateEndTime(ExpeditionData data, Timestamp endTime)
    {
        if (progress.TryGetValue(data, out var run))
            run.endTime = endTime;
    }

    /// <summary>Ends an expedition and stores its result. Does nothing if the expedition isn't running.</summary>
    /// <remarks>Quests that are done give their rewards. All other progress is lost.</remarks>
    public void TryCompleteExpedition(ExpeditionData data)
    {
        if (!progress.TryGetValue(data, out var run))
            return;
        CompleteReadyQuests(run);
        progress.Remove(data);
        completed[data] = ExpeditionResult.Create(run);
        ResetScenes(data);
    }

    /// <summary>Removes expeditions whose event isn't running. Gives no rewards and stores no result, unlike <see cref="TryCompleteExpedition"/>.</summary>
    /// <param name="reconnecting">Not used.</param>
    public void Validate(bool reconnecting)
    {
        foreach (var data in progress.Keys.Where(HasLostEvent).ToArray())
        {
            ResetScenes(data);
            progress.Remove(data);
        }
    }

    /// <summary>Repairs the data of old profiles, and removes progress whose goal no longer exists.</summary>
    public override void Deserialize(SerializeMode mode)
    {
        progress ??= new();
        completed ??= new();
        foreach (var run in progress.Values)
            run.Repair();
    }

    static bool HasLostEvent(ExpeditionData data) =>
        data.accessibility == ObjectAccessibility.SpecialEvent && Promotions.InstanceReadonly.GetExpeditionEventProgress(data) is null;

    /// <summary>Deletes the player's progress on the expedition's maps.</summary>
    static void ResetScenes(ExpeditionData data)
    {
        foreach (var scene in data.AllScenes)
            ExpeditionScenes.Instance.ResetProgress(scene);
    }
}
