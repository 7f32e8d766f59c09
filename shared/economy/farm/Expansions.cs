namespace Corvane.Modules;

/// <summary>Which zones of the farm are open, and which are being cleared.</summary>
[ModuleVersion(1)]
public sealed partial class Expansions : Module<Expansions>
{
    public ExpansionIdBitArray opened { get; internal set; } = new();

    public ExpansionInProgressCollection inProgress { get; internal set; } = new();

    public override void Deserialize(SerializeMode mode)
    {
        opened ??= new();
        inProgress ??= new();
    }

    public sealed class ExpansionInProgressCollection : EnumIntCollection<ExpansionId, UnlockProgress>;

    [SharedSerializable]
    public sealed class UnlockProgress
    {
        /// <summary>The zone's place in the order of opening, fixed when its clearing began.</summary>
        public int order { get; internal set; }

        /// <summary>When the clearing is done; null once the zone is open.</summary>
        public Timestamp endTime { get; internal set; }
    }

    public enum UnlockState
    {
        Locked = 0,
        InProgress = 1,
        Unlocked = 2,
    }
}
