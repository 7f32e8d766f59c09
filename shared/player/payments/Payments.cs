namespace Corvane.Modules;

/// <summary>The player's purchases for real money: which packages the player has bought, when, and for how much.</summary>
/// <remarks>
/// The client sends the request <see cref="ApplyPayment"/> when the player has paid in a store. Payments.Purchase.cs contains the steps of this request, which
/// also update the data in this file.
/// </remarks>
public sealed partial class Payments : Module<Payments>, IModuleValidate
{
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

    // If lastBuyTimes is missing, Deserialize has already created it, so the game never needs this repair.
    public bool NeedValidate => lastBuyTimes == null;

    public void Validate(bool reconnecting) => lastBuyTimes ??= new();

    /// <summary>Creates collections that are missing in the stored profile, for example because an older version of the game has saved it.</summary>
    public override void Deserialize(SerializeMode mode)
    {
        lastBuyTimes ??= new();
        nonconsumable ??= new();
        grantedTransactions ??= [];
    }

    /// <summary>Returns whether the player can buy a package. Packages that aren't consumable have a limit.</summary>
    public bool CanBuy(ItemId id) => CanBuy(GameData.AsInterface<IPurchasable>(id, throwOnNotFound: true)!, id);

    bool CanBuy(IPurchasable purchasable, ItemId id) => purchasable.isConsumable || nonconsumable[id] < purchasable.limit;
}
