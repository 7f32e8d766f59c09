namespace Corvane.Services;

/// <summary>A service that finds out which advertisement led a player to install the game.</summary>
/// <remarks><see cref="AppsFlyerWrapper"/> calls the methods in the order of their declaration, so each can rely on the previous ones.</remarks>
public interface IAttributionService
{
    /// <summary>Sets the ID of the player's profile, by which the service knows the player.</summary>
    void SetCustomerUserId(string id);

    /// <summary>Sets whether the service writes details for developers to the log.</summary>
    void SetDebugMode(bool on);

    /// <param name="key">The key of the developer's account.</param>
    /// <param name="storeId">The ID of the game in the device's store.</param>
    void Initialize(string key, string storeId);

    void Start();

    /// <summary>Returns the service's ID of this installation, or null if there is none.</summary>
    string? GetInstallId();
}
