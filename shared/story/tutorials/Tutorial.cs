using MongoDB.Bson;

namespace Corvane.Modules;

/// <summary>Which tutorials the player has seen, and how often they have followed each hint.</summary>
[ModuleVersion(3)]
public sealed partial class Tutorial : Module<Tutorial>, IModuleValidate
{
    public TutorialCollection tutorials { get; internal set; } = new();

    /// <summary>How often each hint was followed.</summary>
    public TipCollection tips { get; internal set; } = new();

    /// <summary>The player left in the middle of one, or began when there were none.</summary>
    public bool NeedValidate => KnowsFirstSteps || tutorials.Any(entry => entry.Value == (int)TutorialState.InProgress);

    /// <summary>Nobody has shown the player the first steps, and yet they have taken them.</summary>
    bool KnowsFirstSteps => Inventory.InstanceReadonly.level > 1 && FirstSteps.All(id => GetState(id) == TutorialState.Unseen);

    static IEnumerable<TutorialId> FirstSteps => Enum.GetValues<TutorialId>().Where(id => id is >= TutorialId.FirstStartGreeting and <= TutorialId.FirstStartOrder);

    public TutorialState GetState(TutorialId id) => (TutorialState)tutorials[id];

    public bool InProgress(TutorialId id) => GetState(id) == TutorialState.InProgress;

    public bool AnyInProgress(params ReadOnlySpan<TutorialId> ids)
    {
        foreach (var id in ids)
            if (InProgress(id))
                return true;
        return false;
    }

    /// <summary>It isn't offered any more.</summary>
    public bool IsFinished(TutorialId id) => GetState(id) is TutorialState.Aborted or TutorialState.Completed;

    /// <summary>It has never run, or may run again.</summary>
    public bool CanStart(TutorialId id) => GetState(id) is TutorialState.Unseen or TutorialState.Seen;

    public bool IsFinished(TipData tip) => GetFinishedCount(tip.id) >= tip.count;

    public int GetFinishedCount(TipId id) => tips[id];

    public override void Deserialize(SerializeMode mode)
    {
        tutorials ??= new();
        tips ??= new();
        speedups ??= new();
    }

    /// <summary>Nobody comes back into the middle of a tutorial: it begins anew, or is given up. Who has only lost the connection is still in it.</summary>
    public void Validate(bool reconnecting)
    {
        if (reconnecting)
            return;
        if (KnowsFirstSteps)
            foreach (var id in FirstSteps)
                SetState(id, TutorialState.Completed);
        foreach (var id in tutorials.Where(entry => entry.Value == (int)TutorialState.InProgress).Select(entry => entry.Key).ToArray())
            SetState(id, TutorialData.Instance.resetOnValidate.Contains(id) ? TutorialState.Seen : TutorialState.Aborted);
    }

    /// <summary>It can run again.</summary>
    internal void ResetTutorial(TutorialId id) => SetState(id, TutorialState.Seen);

    internal void SetState(TutorialId id, TutorialState state)
    {
        if (state == TutorialState.Unseen)
            RequestBase.Fail($"Can't set unseen state for tutorial {id}");
        tutorials[id] = (int)state;
    }

    /// <summary>Gives what the player needs for it, and begins it.</summary>
    internal void StartTutorial(TutorialId id)
    {
        if (!CanStart(id))
            RequestBase.Fail($"Tutorial {id} already started");
        if (TutorialData.Instance.GetRequired(id, out bool alwaysAdd) is { } items)
        {
            var info = new TransactionInfo(TransactionSource.TutorialAddResource, (int)id);
            if (alwaysAdd)
                Inventory.Instance.Award(items, checkStorage: false, info);
            else
                Inventory.Instance.GuaranteedEnough(items, info);
        }
        if (Array.Find(TutorialData.Instance.customSpeedups, speedup => speedup.id == id) is { count: > 0 } gift)
            speedups[id] = gift.count;
        SetState(id, TutorialState.InProgress);
        DispatchServerEvent(new TutorialStartEvent(id));
    }

    internal void CompleteTutorial(TutorialId id)
    {
        CheckRunning(id);
        SetState(id, TutorialState.Completed);
        AnalyticsEvent.TutorialComplete(id).ServerTrack();
        if (TutorialData.Instance.GetReward(id) is { } items)
            Inventory.Instance.Award(items, checkStorage: false, new TransactionInfo(TransactionSource.TutorialComplete, (int)id));
    }

    internal void AbortTutorial(TutorialId id)
    {
        CheckRunning(id);
        SetState(id, TutorialState.Aborted);
    }

    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        // Those were made anew since, and shall be seen again.
        if (v < 1)
        {
            tutorials.Remove(TutorialId.Blast);
            tutorials.Remove(TutorialId.BlastChest);
        }
        if (v < 2)
            tutorials.Remove(TutorialId.TalesTipTutorial);
        // One lesson became two.
        if (v <= 2 && GetState(TutorialId.GoldDiggerScoop) is TutorialState.Completed or TutorialState.Seen)
            SetState(TutorialId.GoldDiggerScoopTake, TutorialState.Completed);
    }

    void CheckRunning(TutorialId id)
    {
        if (!InProgress(id))
            RequestBase.Fail($"Tutorial {id} not in progress");
    }

    public sealed class TutorialCollection : EnumStringCollection<TutorialId, int>
    {
        public override int DefaultValue(TutorialId key) => (int)TutorialState.Unseen;
    }

    public sealed class TipCollection : EnumStringCollection<TipId, int>;
}
