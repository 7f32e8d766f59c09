using Corvane.Contracts;

namespace Corvane.Modules;

// The steps of a purchase. ApplyPayment first checks IsGranted, because stores can report a purchase several times. BeginPayment then finds the package. When
// the billing service has accepted the payment, CompleteStorePayment gives the player the package.
public sealed partial class Payments
{
    /// <summary>How many ids <see cref="grantedTransactions"/> keeps. Older ones aren't needed, because stores only repeat unconfirmed purchases.</summary>
    const int RememberedTransactions = 50;

    /// <summary>Whether the player has already received the content of the transaction. Always false for transactions without an id.</summary>
    /// <param name="transactionId">The purchase's id in the store.</param>
    /// <remarks>Profiles from before <see cref="grantedTransactions"/> contain only the last id, which is the store's id with some billing services.</remarks>
    bool IsGranted(string? transactionId) =>
        !string.IsNullOrEmpty(transactionId) && (transactionId == lastTransactionId || grantedTransactions.Contains(transactionId));

    /// <summary>Finds the package that the store sells as the given product. Throws an exception if the player can't buy it.</summary>
    /// <param name="productId">The product's id in the store.</param>
    /// <param name="platform">The <see cref="BillingPlatform"/> as a number. Only checked, because a product has the same id in all stores.</param>
    public ItemId BeginPayment(string? productId, int platform)
    {
        var found = GameData.AllAsInterface<IPurchasable>().Where(item => item?.platformPurchaseId == productId).ToList();
        if (found.Count == 0)
            throw new PaymentException("Can't find item for sale " + productId);
        if (found.Count > 1)
            throw new PaymentException("There are several items attached to the " + productId);

        var purchasable = found[0]!;
        var id = ((GameItem)purchasable).itemId;
        if (!CanBuy(purchasable, id))
            throw new PaymentException(
                $"The product {id.ToKeyString()} has already been purchased the maximum number of time {purchasable.limit}");
        if (!Enum.IsDefined((BillingPlatform)platform))
            throw new PaymentException($"Invalid payment platform {platform}");
        return id;
    }

    /// <summary>Gives the package to the player, and records its price and the time of the purchase.</summary>
    /// <param name="response">The response of the running request, which records what the player receives.</param>
    public void CompletePayment(ItemId id, float costUsd, PaymentResponse response)
    {
        var purchasable = GameData.AsInterface<IPurchasable>(id, throwOnNotFound: true)!;
        if (!purchasable.Purchase())
            throw new PaymentException("Item cannot be purchased");

        if (!purchasable.isConsumable)
            nonconsumable[id]++;
        ltv += costUsd;
        lastBuyTimes[id] = Timestamp.Now;
        // Only the kind of the stack matters here, not the amount.
        bool containsCoins = response.HasRewardItem(ItemStack.Money(0));
        if (containsCoins)
            lastMoneyBuyTime = Timestamp.Now;
        DispatchServerEvent(new PaymentCompleteEvent(purchasable));
    }

    /// <summary>Calls <see cref="CompletePayment"/>, and remembers the store's purchase, so that <see cref="IsGranted"/> recognizes it later.</summary>
    /// <param name="id">The id of the package.</param>
    /// <param name="transactionId">The purchase's id in the store.</param>
    /// <param name="payment">The billing service's payment for the purchase.</param>
    /// <param name="response">The response of the running request.</param>
    void CompleteStorePayment(ItemId id, string? transactionId, BillingPayment payment, PaymentResponse response)
    {
        CompletePayment(id, payment.CostUsd, response);
        lastTransactionId = payment.Id;
        if (string.IsNullOrEmpty(transactionId))
            return;
        grantedTransactions.Add(transactionId);
        if (grantedTransactions.Count > RememberedTransactions)
            grantedTransactions.RemoveAt(0);
    }

    /// <summary>Thrown if the player can't get a purchase. The message says why.</summary>
    public sealed class PaymentException(string message) : Exception(message)
    {
        public PaymentStatus code => PaymentStatus.Errored;
    }

    public sealed class PaymentResponse : Inventory.RewardsResponse
    {
        /// <summary>The <see cref="PaymentStatus"/> as a number.</summary>
        public int status;

        public float costUsd;
        public string? error;
    }
}
