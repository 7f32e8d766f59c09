using Corvane.Gui;

namespace Corvane.Services;

/// <summary>A purchase that is in progress.</summary>
/// <param name="location">Where the player is, for analytics.</param>
/// <param name="callback">Called with the result, or with null if the purchase was cancelled or declined.</param>
sealed class Purchase(IProduct product, LocationType? location, Action<PurchaseResult?> callback)
{
    readonly TaskCompletionSource _ended = new();
    LockInstance? _screenLock;

    public IProduct Product => product;
    public LocationType? Location => location;

    /// <summary>A task that completes when the player has seen the result.</summary>
    public Task Ended => _ended.Task;

    /// <summary>Whether the store has reported the payment.</summary>
    public bool IsPaid { get; set; }

    /// <summary>Whether the purchase has succeeded, failed or been cancelled.</summary>
    public bool IsDecided { get; private set; }

    /// <summary>Locks all screens until the purchase is decided or <see cref="UnlockScreens"/> is called.</summary>
    public void LockScreens() => _screenLock = ScreenController.LockScreen();
    public void UnlockScreens() => _screenLock?.Dispose();

    /// <summary>Ends the purchase and passes its result to the callback.</summary>
    /// <param name="result">The result, or null if the purchase was cancelled or declined.</param>
    /// <returns>A task that completes when the player has seen the result.</returns>
    public Task Decide(PurchaseResult? result)
    {
        IsDecided = true;
        UnlockScreens();
        callback(result);
        return result?.Presented ?? Task.CompletedTask;
    }

    public void End() => _ended.TrySetResult();
}
