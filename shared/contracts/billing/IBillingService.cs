namespace Corvane.Contracts;

/// <summary>Verifies purchases with the stores, records them as transactions and reports them to analytics.</summary>
/// <remarks>The game itself only calls <see cref="IPayment.CreatePayment"/> and <see cref="IPayment.CompletePayment"/>.</remarks>
public interface IBillingService : ICurrency, IPayment, IStat, ITax, ITransaction, IValidation, ISubscription;

public interface ICurrency
{
    /// <summary>Returns the rate at which the service converts a currency to US dollars.</summary>
    Task<GetExchangeRateResponse> GetExchangeRate(GetExchangeRateRequest request, CancellationToken cancellation = default);
}

/// <summary>Handles a purchase, from the store's receipt until the player has the content.</summary>
public interface IPayment
{
    /// <summary>Verifies a purchase with the store and records it. The player gets the content if it is <see cref="PaymentStatus.Validated"/>.</summary>
    Task<CreatePaymentResponse> CreatePayment(CreatePaymentRequest request, CancellationToken cancellation = default);

    /// <summary>Records that the player has received the content, and reports the purchase to the analytics services that the request selects.</summary>
    Task<CompletePaymentResponse> CompletePayment(CompletePaymentRequest request, CancellationToken cancellation = default);

    /// <summary>Handles a store's notification about a subscription.</summary>
    Task<PaymentNotificationResponse> Notification(PaymentNotificationRequest request, CancellationToken cancellation = default);
}

/// <summary>Reports purchases to one analytics service at a time.</summary>
public interface IStat
{
    /// <summary>Reports a purchase to the analytics service Kolbrin.</summary>
    Task SendStatistic(SendToKolbrinRequest request, CancellationToken cancellation = default);

    /// <summary>Reports a purchase to AppsFlyer, which connects it with the advertisement that brought the player.</summary>
    Task SendStatistic(SendToAppsflyerRequest request, CancellationToken cancellation = default);

    /// <summary>Reports a purchase to the analytics of the game itself.</summary>
    Task SendStatistic(SendToProjectRequest request, CancellationToken cancellation = default);
}

public interface ITax
{
    /// <summary>Returns the tax on a price.</summary>
    Task<GetTaxResponse> GetTax(GetTaxRequest request, CancellationToken cancellation = default);
}

/// <summary>Gives access to the recorded payments. Each payment is a transaction.</summary>
public interface ITransaction
{
    Task<CreateTransactionResponse> CreateTransaction(CreateTransactionRequest request, CancellationToken cancellation = default);
    Task<UpdateTransactionResponse> UpdateTransaction(UpdateTransactionRequest request, CancellationToken cancellation = default);
    Task<GetTransactionResponse> GetTransaction(GetTransactionRequest request, CancellationToken cancellation = default);

    // The following methods return one page of transactions, with a response for each transaction.

    /// <summary>Returns a player's transactions in a period.</summary>
    Task<GetPlayerTransactionsResponse[]> GetPlayerTransactions(GetPlayerTransactionsRequest request, CancellationToken cancellation = default);

    /// <summary>Returns the transactions of all players in a period.</summary>
    Task<GetTransactionsResponse[]> GetTransactions(GetTransactionsRequest request, CancellationToken cancellation = default);

    /// <summary>Returns the transactions in which a certain product was sold.</summary>
    Task<GetProductTransactionsResponse[]> GetProductTransactions(GetProductTransactionsRequest request, CancellationToken cancellation = default);
}

/// <summary>Checks receipts and payments without recording anything.</summary>
public interface IValidation
{
    /// <summary>Checks whether a receipt is genuine.</summary>
    Task<ValidationReceiptResponse> ValidationReceipt(ValidationReceiptRequest request, CancellationToken cancellation = default);

    /// <summary>Returns the status of the payment to which a receipt belongs.</summary>
    Task<IsPaymentExistResponse> IsPaymentExist(IsPaymentExistRequest request, CancellationToken cancellation = default);

    /// <summary>Returns whether the player has got the money for a purchase back.</summary>
    Task<bool> IsPaymentRefunded(IsPaymentRefundedRequest request, CancellationToken cancellation = default);
}

public interface ISubscription
{
    /// <summary>Returns all subscriptions of a player.</summary>
    Task<GetSubscriptionResponse[]> GetSubscriptions(GetSubscriptionsRequest request, CancellationToken cancellation = default);

    /// <summary>Returns the subscription to which a transaction belongs.</summary>
    Task<GetSubscriptionResponse> GetSubscription(GetSubscriptionRequest request, CancellationToken cancellation = default);
}
