namespace Corvane.Modules;

/// <summary>The feed mills, which are filled with points and give feed in portions.</summary>
public sealed partial class Manufacture : Module<Manufacture>
{
    public ManufactureBuildings buildings { get; internal set; } = new();

    public override void Deserialize(SerializeMode mode) => buildings ??= new();

    public sealed class ManufactureBuildings : SceneIdCollection<ManufactureEntity>;
}
