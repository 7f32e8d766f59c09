namespace Corvane.Services;

/// <summary>A service that finds out which advertisement led a player to the game.</summary>
public interface IAttributionService
{
    void SetCustomerUserId(string id);
    void SetDebugMode(bool on);

    /// <param name="key">The key of the developer's account.</param>
    /// <param name="storeId">The ID of the game in the device's store.</param>
    void Initialize(string key, string storeId);

    void Start();

    /// <summary>Returns the service's ID of this installation.</summary>
    string? GetInstallId();
}
