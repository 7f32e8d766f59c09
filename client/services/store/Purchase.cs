using Corvane.Gui;

namespace Corvane.Services;

/// <summary>A purchase that is in progress, until the player has seen its result.</summary>
/// <remarks><see cref="IAPManager"/> first calls <see cref="Decide"/>, and then <see cref="End"/> when the player has seen the result.</remarks>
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

    /// <summary>Whether the store has reported the payment. The player can then no longer cancel the purchase.</summary>
    public bool IsPaid { get; set; }

    /// <summary>Whether the purchase has succeeded, failed or been cancelled.</summary>
    public bool IsDecided { get; private set; }

    /// <summary>Locks all screens until the purchase is decided or <see cref="UnlockScreens"/> is called. Don't call this again before that.</summary>
    public void LockScreens() => _screenLock = ScreenController.LockScreen();
    public void UnlockScreens() => _screenLock?.Dispose();

    /// <summary>Unlocks the screens and passes the result of the purchase to the callback.</summary>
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
