using Corvane.Contracts;

namespace Corvane.Modules;

/// <summary>Creates and completes the payment for one purchase in the billing service.</summary>
/// <param name="purchase">The request with which the client has reported the purchase.</param>
/// <param name="product">The purchased product.</param>
sealed class PurchaseBilling(Payments.ApplyPayment purchase, IPurchasable product)
{
    static IBillingService Service => SharedLogicCore.Instance!.ServiceLocator!.Resolve<IBillingService>();

    /// <summary>Creates the payment. Its status tells whether the store's receipt is valid.</summary>
    public async Task<BillingPayment> Create()
    {
        var payment = purchase.simulateError
            ? new() { Status = PaymentStatus.Created, Id = purchase.transactionId, CostUsd = product.paymentCostUsd }
            : await CreateInService();
        // Marks the analytics events about the content with the payment's id. Simulations have another kind of profile, without such a mark.
        if (payment.Id != null && Profile.current is ServerProfile server)
            server.SetTransactionId(payment.Id);
        return payment;
    }

    /// <summary>Reports that the player has received the purchase, but only after the profile has been saved with it.</summary>
    public void CompleteAfterSave(BillingPayment payment)
    {
        if (Profile.current is not ServerProfile server)
            return; // Simulations save nothing.

        // The billing service sends this event to analytics, so the player's data must be added here.
        var completed = AnalyticsEvent.CreatePaymentCompleted(product.platformPurchaseId, purchase.transactionId, purchase.location);
        completed.OnDispatch(server);
        completed.OnInvalidate(server);
        var request = new CompletePaymentRequest
        {
            TransactionId = payment.Id,
            Platform = payment.Platform,
            // Selects the analytics services that receive the purchase. Kolbrin is one of them.
            Stat = new() { Kolbrin = true, Appsflyer = DescribeDevice(), Project = completed.GetDataElements() },
        };
        var service = Service;
        server.AddAfterProfileSaved(() => service.CompletePayment(request));
    }

    async Task<BillingPayment> CreateInService()
    {
        var created = await Service.CreatePayment(new()
        {
            Platform = ((BillingPlatform)purchase.platform).ToString(),
            PlayerId = Profile.current!.id,
            ProductId = product.platformPurchaseId,
            Cost = purchase.price,
            Currency = purchase.currency,
            Country = purchase.country,
            Receipt = purchase.receipt,
        });
        return new()
        {
            Status = created.Status,
            Id = string.IsNullOrEmpty(created.TransactionId) ? purchase.transactionId : created.TransactionId,
            CostUsd = ReadAmount(created.CostUsd),
            TaxUsd = ReadAmount(created.TaxUsd),
            Currency = created.Currency,
            Platform = created.Platform,
        };
    }

    static float ReadAmount(double? amount) =>
        (float)(amount ?? throw new InvalidOperationException("The billing service has returned a payment without its amounts in US dollars"));

    /// <summary>Returns the ids by which the advertising service recognises the device. Which one it needs depends on the store.</summary>
    AppsflyerData DescribeDevice()
    {
        string? advertisingId = Status.InstanceReadonly.advertisingId;
        var store = (BillingPlatform)purchase.platform;
        return new()
        {
            AppsflyerId = purchase.appsflyerId,
            Idfa = store == BillingPlatform.Ios ? advertisingId : null,
            AdvertisingId = store is BillingPlatform.Google or BillingPlatform.Huawei ? advertisingId : null,
        };
    }
}

/// <summary>A payment that the billing service has created.</summary>
sealed record BillingPayment
{
    /// <summary>Whether the receipt is valid. <see cref="PaymentStatus.Created"/> if the service hasn't checked it yet.</summary>
    public required PaymentStatus Status { get; init; }

    /// <summary>The service's id for the payment or, if it has none, the store's id for the purchase.</summary>
    public string? Id { get; init; }

    public required float CostUsd { get; init; }
    public float TaxUsd { get; init; }

    /// <summary>The currency in which the player has paid.</summary>
    public string? Currency { get; init; }

    /// <summary>The service's name for the store.</summary>
    public string? Platform { get; init; }
}
