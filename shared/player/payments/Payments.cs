using Corvane.Contracts;

namespace Corvane.Modules;

/// <summary>What the player has bought for real money.</summary>
public sealed partial class Payments : Module<Payments>, IModuleValidate
{
    /// <summary>A store that owes a confirmation asks for it at each login, so it never takes that many.</summary>
    const int RememberedTransactions = 50;

    public static readonly Lkey PaymentProcessing =
        "Your payment is being processed. If it takes long, please contact support.";

    public static readonly Lkey PaymentError =
        "The payment didn't go through. If this happens again, please contact support.";

    /// <summary>Sum of the prices of all purchases, in US dollars.</summary>
    public float ltv { get; internal set; }

    /// <summary>When each package was last bought.</summary>
    public ItemIdCollection<Timestamp> lastBuyTimes { get; internal set; } = new();

    /// <summary>Last purchase that gave money.</summary>
    public Timestamp lastMoneyBuyTime { get; internal set; }

    /// <summary>The billing service's name of the last transaction that was granted.</summary>
    public string? lastTransactionId { get; internal set; }

    /// <summary>How often each package with a limit was bought.</summary>
    public ItemIdCollection<int> nonconsumable { get; internal set; } = new();

    /// <summary>The store's names of the latest transactions that were granted. A store may tell of one again after others.</summary>
    public List<string> grantedTransactions { get; internal set; } = [];

    /// <summary>Of a player who never paid: the installation.</summary>
    public Timestamp LastPaymentTime => lastBuyTimes.Count == 0 ? Status.InstanceReadonly.installTime : lastBuyTimes.Values.Max();

    public bool NeedValidate => lastBuyTimes == null;

    public void Validate(bool reconnecting) => lastBuyTimes ??= new();

    public override void Deserialize(SerializeMode mode)
    {
        lastBuyTimes ??= new();
        nonconsumable ??= new();
        grantedTransactions ??= [];
    }

    public bool CanBuy(ItemId id) => CanBuy(GameData.AsInterface<IPurchasable>(id, throwOnNotFound: true)!, id);

    /// <summary>Finds the one package that a store's product stands for, if the player may buy it.</summary>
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

    /// <summary>Gives the package and remembers the purchase.</summary>
    public void CompletePayment(ItemId id, float costUsd, PaymentResponse response)
    {
        var purchasable = GameData.AsInterface<IPurchasable>(id, throwOnNotFound: true)!;
        if (!purchasable.Purchase())
            throw new PaymentException("Item cannot be purchased");

        if (!purchasable.isConsumable)
            nonconsumable[id]++;
        ltv += costUsd;
        lastBuyTimes[id] = Timestamp.Now;
        if (response.HasRewardItem(ItemStack.Money(0)))
            lastMoneyBuyTime = Timestamp.Now;
        DispatchServerEvent(new PaymentCompleteEvent(purchasable));
    }

    /// <summary>Two purchases without a name are still two.</summary>
    bool IsGranted(string? transactionId) =>
        !string.IsNullOrEmpty(transactionId) && (transactionId == lastTransactionId || grantedTransactions.Contains(transactionId));

    void RememberGranted(string? transactionId, string? billingId)
    {
        lastTransactionId = billingId;
        if (string.IsNullOrEmpty(transactionId))
            return;
        grantedTransactions.Add(transactionId);
        if (grantedTransactions.Count > RememberedTransactions)
            grantedTransactions.RemoveAt(0);
    }

    bool CanBuy(IPurchasable purchasable, ItemId id) => purchasable.isConsumable || nonconsumable[id] < purchasable.limit;

    /// <summary>Why the player didn't get what was paid for.</summary>
    public sealed class PaymentException(string message) : Exception(message)
    {
        public PaymentStatus code => PaymentStatus.Errored;
    }

    public sealed class PaymentResponse : Inventory.RewardsResponse
    {
        /// <summary>A <see cref="PaymentStatus"/>.</summary>
        public int status;

        public float costUsd;
        public string? error;
    }
}
