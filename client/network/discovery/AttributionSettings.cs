namespace Corvane.Network;

/// <summary>What the service knows the game by that is told which advertisement brought a player. Without a key nobody is told.</summary>
public sealed class AttributionSettings
{
    public string Key { get; set; } = "";

    /// <summary>The game's number in the device's store.</summary>
    public string StoreId { get; set; } = "";
}
