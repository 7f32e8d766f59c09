namespace Corvane.Modules;

/// <summary>The tufts of grass that grow on the farm.</summary>
public sealed partial class Grass : Module<Grass>
{
    public GrassEntityCollection entities { get; internal set; } = new();

    /// <summary>No tuft grows before this.</summary>
    public Timestamp spawnTime { get; internal set; }

    public override void Deserialize(SerializeMode mode) => entities ??= new();
}
