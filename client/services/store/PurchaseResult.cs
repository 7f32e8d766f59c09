using Corvane.Modules;

namespace Corvane.Services;

/// <summary>How a purchase ended.</summary>
/// <param name="error">What the player is told; null when all went well.</param>
/// <param name="rewards">What they have got.</param>
public sealed class PurchaseResult(LString? error, IReadOnlyList<ItemStack> rewards)
{
    readonly TaskCompletionSource _presented = new();

    public PurchaseResult(Payments.PaymentResponse response) : this(null, response.rewards ?? []) => costUsd = response.costUsd;

    public LString? error { get; } = error;

    public IReadOnlyList<ItemStack> rewards { get; } = rewards;

    /// <summary>What was bought, as the store calls it, where the player had got it before and there are no rewards to show.</summary>
    internal LString? News { get; init; }

    /// <summary>What the server reckons that was paid.</summary>
    public float costUsd { get; }

    public bool HasError => error != null;

    /// <summary>Ends when the player has seen it.</summary>
    internal Task Presented => _presented.Task;

    internal void SetPresented() => _presented.TrySetResult();
}
