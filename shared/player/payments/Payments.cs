using Corvane.Contracts;

namespace Corvane.Modules;

/// <summary>The player's purchases for real money.</summary>
/// <remarks>The request <see cref="ApplyPayment"/>, in a file of its own, calls the methods of this file to process a purchase.</remarks>
public sealed partial class Payments : Module<Payments>, IModuleValidate
{
    /// <summary>How many ids <see cref="grantedTransactions"/> keeps. Older ones aren't needed, because stores only repeat unconfirmed purchases.</summary>
    const int RememberedTransactions = 50;

    public static readonly Lkey PaymentProcessing =
        "Your payment is being processed. If it takes long, please contact support.";

    public static readonly Lkey PaymentError =
        "The payment didn't go through. If this happens again, please contact support.";

    /// <summary>The total price of all purchases, in US dollars.</summary>
    public float ltv { get; internal set; }

    /// <summary>The time at which the player last bought each product for real money: packages of the bank, and offers.</summary>
    public ItemIdCollection<Timestamp> lastBuyTimes { get; internal set; } = new();

    /// <summary>The time of the last purchase that contained coins.</summary>
    public Timestamp lastMoneyBuyTime { get; internal set; }

    /// <summary>The billing service's id for the last purchase that the player has received. Some services use the store's id.</summary>
    public string? lastTransactionId { get; internal set; }

    /// <summary>How many times the player has bought each package that isn't consumable.</summary>
    public ItemIdCollection<int> nonconsumable { get; internal set; } = new();

    /// <summary>The store's ids of the latest purchases, so that the player doesn't receive a purchase twice if the store reports it again.</summary>
    public List<string> grantedTransactions { get; internal set; } = [];

    /// <summary>The time of the last purchase or, if the player has never paid, of the installation.</summary>
    public Timestamp LastPaymentTime => lastBuyTimes.Count == 0 ? Status.InstanceReadonly.installTime : lastBuyTimes.Values.Max();

    // Only needed if something else than Deserialize has removed the list.
    public bool NeedValidate => lastBuyTimes == null;

    public void Validate(bool reconnecting) => lastBuyTimes ??= new();

    public override void Deserialize(SerializeMode mode)
    {
        lastBuyTimes ??= new();
        nonconsumable ??= new();
        grantedTransactions ??= [];
    }

    public bool CanBuy(ItemId id) => CanBuy(GameData.AsInterface<IPurchasable>(id, throwOnNotFound: true)!, id);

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
        bool containsCoins = response.HasRewardItem(ItemStack.Money(0));
        if (containsCoins)
            lastMoneyBuyTime = Timestamp.Now;
        DispatchServerEvent(new PaymentCompleteEvent(purchasable));
    }

    /// <summary>Completes a purchase from a store, and remembers it, so that <see cref="IsGranted"/> recognizes it if the store reports it again.</summary>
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

    /// <summary>Whether the player has already received the content of the transaction. Always false for transactions without an id.</summary>
    /// <param name="transactionId">The purchase's id in the store.</param>
    /// <remarks>Profiles from before <see cref="grantedTransactions"/> contain only the last id, which is the store's id with some billing services.</remarks>
    bool IsGranted(string? transactionId) =>
        !string.IsNullOrEmpty(transactionId) && (transactionId == lastTransactionId || grantedTransactions.Contains(transactionId));

    bool CanBuy(IPurchasable purchasable, ItemId id) => purchasable.isConsumable || nonconsumable[id] < purchasable.limit;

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
