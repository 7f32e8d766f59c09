namespace Corvane.Network;

/// <summary>Settings for the service that finds out which advertisement has brought a player. Without a key, the service isn't used.</summary>
public sealed class AttributionSettings
{
    public string Key { get; set; } = "";

    /// <summary>The id of the game in the device's store.</summary>
    public string StoreId { get; set; } = "";
}
