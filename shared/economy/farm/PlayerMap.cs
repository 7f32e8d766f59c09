namespace Corvane.Modules;

/// <summary>Everything that stands on the farm.</summary>
[ModuleVersion(3)]
public sealed partial class PlayerMap : Module<PlayerMap>
{
    public PlayerMapCollection objects { get; internal set; } = new();

    /// <summary>How many of the scene's later additions have been placed on this farm.</summary>
    public int lastHardSpawn { get; internal set; }

    /// <summary>0, or one more than the version whose farm was laid out again: its reward waits.</summary>
    public int migrationRewardV { get; internal set; }

    public override void Deserialize(SerializeMode mode) => objects ??= new();
}
