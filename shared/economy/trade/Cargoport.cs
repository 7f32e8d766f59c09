namespace Corvane.Modules;

/// <summary>The port, whose ships are loaded with goods and come back with rewards.</summary>
[ModuleVersion(3)]
public sealed partial class Cargoport : Module<Cargoport>
{
    /// <summary>Null before the port is built.</summary>
    public CargoportShip?[]? ships { get; internal set; }

    /// <summary>Ships beyond those that come with the port.</summary>
    public int shipsBought { get; internal set; }

    /// <summary>How many of the orders for new players have been given.</summary>
    public int numOrder { get; internal set; }

    /// <summary>How often the reward pool was filled.</summary>
    public int awardPoolIdx { get; internal set; }

    /// <summary>What is left of the reward pool.</summary>
    public List<ItemStack> currentPool { get; internal set; } = [];

    public override void Deserialize(SerializeMode mode) => currentPool ??= [];

    /// <summary>Which rewards of a ship the player unloads.</summary>
    [SharedSerializable]
    public struct ShipAwardData
    {
        public int shipId;
        public int[] items;
    }
}
