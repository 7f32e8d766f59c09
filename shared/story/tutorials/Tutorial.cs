namespace Corvane.Modules;

/// <summary>Which tutorials the player has seen.</summary>
[ModuleVersion(3)]
public sealed partial class Tutorial : Module<Tutorial>
{
    public TutorialCollection tutorials { get; internal set; } = new();

    public TutorialState GetState(TutorialId id) => (TutorialState)tutorials[id];

    public bool InProgress(TutorialId id) => GetState(id) == TutorialState.InProgress;

    public bool IsFinished(TutorialId id) => GetState(id) is TutorialState.Aborted or TutorialState.Completed;

    /// <summary>The price that a running tutorial sets for every speed-up.</summary>
    public bool TryGetSpeedupCost(out int cost)
    {
        foreach (var speedup in TutorialData.Instance?.customSpeedups ?? [])
        {
            if (!InProgress(speedup.id))
                continue;
            cost = speedup.cashCost;
            return true;
        }
        cost = 0;
        return false;
    }

    public override void Deserialize(SerializeMode mode) => tutorials ??= new();

    public sealed class TutorialCollection : EnumStringCollection<TutorialId, int>
    {
        public override int DefaultValue(TutorialId key) => (int)TutorialState.Unseen;
    }
}
