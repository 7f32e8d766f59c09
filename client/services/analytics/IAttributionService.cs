namespace Corvane.Services;

/// <summary>A service that knows which advertisement brought a player.</summary>
public interface IAttributionService
{
    void SetCustomerUserId(string id);
    void SetDebugMode(bool on);

    /// <param name="key">The developer's.</param>
    /// <param name="storeId">The game's, in the device's store.</param>
    void Initialize(string key, string storeId);

    void Start();

    /// <summary>Its name for this installation.</summary>
    string? GetInstallId();
}
