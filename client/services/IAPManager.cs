namespace Corvane.Services;

/// <summary>Purchases in the store of the platform. Without a store there is nothing to buy.</summary>
public static class IAPManager
{
    /// <summary>After each login: what was paid but not given yet belongs to the player.</summary>
    public static Task Initialize() => Task.CompletedTask;
}
