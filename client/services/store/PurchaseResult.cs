namespace Corvane.Services;

/// <summary>The result of a purchase.</summary>
/// <param name="error">The message for a player who has paid, but hasn't got the product. Null after a success. A declined purchase has no result.</param>
public sealed class PurchaseResult(LString? error, IReadOnlyList<ItemStack> rewards)
{
    readonly TaskCompletionSource _presented = new();

    public PurchaseResult(Payments.PaymentResponse response) : this(null, response.rewards ?? []) => costUsd = response.costUsd;

    public LString? error { get; } = error;

    public IReadOnlyList<ItemStack> rewards { get; } = rewards;

    /// <summary>The name of the product if the server had already given it earlier, so that there are no rewards to show. Otherwise null.</summary>
    internal LString? DeliveredEarlier { get; init; }

    /// <summary>The price in US dollars. The built-in server doesn't convert other currencies. 0 after an error, or if the product was given earlier.</summary>
    public float costUsd { get; }

    public bool HasError => error != null;

    /// <summary>A task that completes when the player has seen the result.</summary>
    internal Task Presented => _presented.Task;

    internal void SetPresented() => _presented.TrySetResult();
}
