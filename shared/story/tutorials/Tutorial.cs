namespace Corvane.Modules;

/// <summary>The state of the player's tutorials, and how often the player has read each tip.</summary>
/// <remarks>
/// A tutorial is unseen until it starts. Then it is in progress until it is completed or aborted. If the player leaves the game during the tutorial, it is
/// aborted or, if it should run again, marked as seen. Tutorial.Validation.cs does that at the next login.
/// </remarks>
[ModuleVersion(3)]
public sealed partial class Tutorial : Module<Tutorial>, IModuleValidate
{
    /// <summary>The <see cref="TutorialState"/> of each tutorial, as a number.</summary>
    public TutorialCollection tutorials { get; internal set; } = new();

    /// <summary>How often the player has read each tip.</summary>
    public TipCollection tips { get; internal set; } = new();

    public TutorialState GetState(TutorialId id) => (TutorialState)tutorials[id];

    public bool InProgress(TutorialId id) => GetState(id) == TutorialState.InProgress;

    public bool AnyInProgress(params ReadOnlySpan<TutorialId> ids)
    {
        foreach (var id in ids)
            if (InProgress(id))
                return true;
        return false;
    }

    /// <summary>Returns whether the tutorial was completed or aborted, so that it isn't offered again.</summary>
    public bool IsFinished(TutorialId id) => GetState(id) is TutorialState.Aborted or TutorialState.Completed;

    /// <summary>Returns whether the tutorial has never run, or was reset so that it can run again.</summary>
    public bool CanStart(TutorialId id) => GetState(id) is TutorialState.Unseen or TutorialState.Seen;

    /// <summary>Returns whether the player has read a tip as often as it should be shown.</summary>
    public bool IsFinished(TipData tip) => GetFinishedCount(tip.id) >= tip.count;

    public int GetFinishedCount(TipId id) => tips[id];

    public override void Deserialize(SerializeMode mode)
    {
        tutorials ??= new();
        tips ??= new();
        speedups ??= new();
    }

    /// <summary>Resets a tutorial, so that it can run again.</summary>
    internal void ResetTutorial(TutorialId id) => SetState(id, TutorialState.Seen);

    internal void SetState(TutorialId id, TutorialState state)
    {
        if (state == TutorialState.Unseen)
            RequestBase.Fail($"Can't set unseen state for tutorial {id}");
        tutorials[id] = (int)state;
    }

    /// <summary>Starts a tutorial, and gives the player the items that it requires.</summary>
    internal void StartTutorial(TutorialId id)
    {
        if (!CanStart(id))
            RequestBase.Fail($"Tutorial {id} already started");
        GiveRequiredItems(id);
        // The tutorial may include free speed-ups, of constructions for example. Tutorial.Speedups.cs contains their rules.
        if (Array.Find(TutorialData.Instance.customSpeedups, speedup => speedup.id == id) is { count: > 0 } gift)
            speedups[id] = gift.count;
        SetState(id, TutorialState.InProgress);
        DispatchServerEvent(new TutorialStartEvent(id));
    }

    static void GiveRequiredItems(TutorialId id)
    {
        if (TutorialData.Instance.GetRequired(id, out bool alwaysAdd) is not { } items)
            return;
        var info = new TransactionInfo(TransactionSource.TutorialAddResource, (int)id);
        if (alwaysAdd)
            Inventory.Instance.Award(items, checkStorage: false, info);
        else
            Inventory.Instance.GuaranteedEnough(items, info);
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
