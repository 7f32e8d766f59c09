namespace Corvane.Modules;

/// <summary>The roads that the player has laid on the farm.</summary>
public sealed partial class Roads : Module<Roads>
{
    public RoadsCollection roads { get; internal set; } = new();

    public override void Deserialize(SerializeMode mode) => roads ??= new();
}
