namespace Corvane.Modules;

/// <summary>The A/B-test groups that the player belongs to, at most one an experiment.</summary>
[InitModule(Priority = 10)]
[ModuleVersion(1)]
public sealed partial class Experiments : Module<Experiments>
{
    public ExperimentId[] ids { get; internal set; } = [];

    public override void Deserialize(SerializeMode mode) => ids ??= [];
}
