namespace Corvane.Services;

/// <summary>Something that is being bought.</summary>
/// <param name="product">As the store sells it.</param>
/// <param name="location">Where the player is.</param>
/// <param name="callback">Gets how it ended; null when the player has changed their mind.</param>
sealed class Purchase(IProduct product, LocationType? location, Action<PurchaseResult?> callback)
{
    readonly TaskCompletionSource _ended = new();

    public IProduct Product => product;
    public LocationType? Location => location;

    /// <summary>When the player has seen how it ended.</summary>
    public Task Ended => _ended.Task;

    /// <summary>The store has its money.</summary>
    public bool IsPaid { get; set; }

    /// <summary>Given, refused or given up.</summary>
    public bool IsDecided { get; private set; }

    /// <summary>Keeps the player from everything else.</summary>
    public LockInstance? Screens { get; set; }

    /// <summary>Tells whoever has bought it.</summary>
    /// <returns>Ends when the player has seen it.</returns>
    public Task Decide(PurchaseResult? result)
    {
        IsDecided = true;
        Screens?.Dispose();
        callback(result);
        return result?.Presented ?? Task.CompletedTask;
    }

    public void End() => _ended.TrySetResult();
}
