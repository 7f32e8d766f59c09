namespace Corvane.Contracts;

/// <summary>Verifies purchases with the stores, records them as transactions and reports them to analytics.</summary>
public interface IBillingService : ICurrency, IPayment, IStat, ITax, ITransaction, IValidation, ISubscription;

public interface ICurrency
{
    Task<GetExchangeRateResponse> GetExchangeRate(GetExchangeRateRequest request, CancellationToken cancellation = default);
}

public interface IPayment
{
    Task<CreatePaymentResponse> CreatePayment(CreatePaymentRequest request, CancellationToken cancellation = default);
    Task<CompletePaymentResponse> CompletePayment(CompletePaymentRequest request, CancellationToken cancellation = default);
    Task<PaymentNotificationResponse> Notification(PaymentNotificationRequest request, CancellationToken cancellation = default);
}

public interface IStat
{
    Task SendStatistic(SendToKolbrinRequest request, CancellationToken cancellation = default);
    Task SendStatistic(SendToAppsflyerRequest request, CancellationToken cancellation = default);
    Task SendStatistic(SendToProjectRequest request, CancellationToken cancellation = default);
}

public interface ITax
{
    Task<GetTaxResponse> GetTax(GetTaxRequest request, CancellationToken cancellation = default);
}

public interface ITransaction
{
    Task<CreateTransactionResponse> CreateTransaction(CreateTransactionRequest request, CancellationToken cancellation = default);
    Task<UpdateTransactionResponse> UpdateTransaction(UpdateTransactionRequest request, CancellationToken cancellation = default);
    Task<GetTransactionResponse> GetTransaction(GetTransactionRequest request, CancellationToken cancellation = default);

    Task<GetPlayerTransactionsResponse[]> GetPlayerTransactions(
        GetPlayerTransactionsRequest request, CancellationToken cancellation = default);

    Task<GetTransactionsResponse[]> GetTransactions(GetTransactionsRequest request, CancellationToken cancellation = default);

    Task<GetProductTransactionsResponse[]> GetProductTransactions(
        GetProductTransactionsRequest request, CancellationToken cancellation = default);
}

public interface IValidation
{
    Task<ValidationReceiptResponse> ValidationReceipt(ValidationReceiptRequest request, CancellationToken cancellation = default);
    Task<IsPaymentExistResponse> IsPaymentExist(IsPaymentExistRequest request, CancellationToken cancellation = default);
    Task<bool> IsPaymentRefunded(IsPaymentRefundedRequest request, CancellationToken cancellation = default);
}

public interface ISubscription
{
    Task<GetSubscriptionResponse[]> GetSubscriptions(GetSubscriptionsRequest request, CancellationToken cancellation = default);
    Task<GetSubscriptionResponse> GetSubscription(GetSubscriptionRequest request, CancellationToken cancellation = default);
}
