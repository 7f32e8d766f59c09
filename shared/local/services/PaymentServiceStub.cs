using Corvane.Contracts;

namespace Corvane;

/// <summary>Accepts every payment.</summary>
/// <remarks>New payments get no transaction id, because the id from the store is enough to detect repeated purchases.</remarks>
public sealed class PaymentServiceStub : IBillingService
{
    public Task<CreatePaymentResponse> CreatePayment(CreatePaymentRequest request, CancellationToken cancellation = default) =>
        Task.FromResult(new CreatePaymentResponse
        {
            Status = PaymentStatus.Validated,
            Cost = request.Cost,
            CostUsd = request.Cost,
            TaxUsd = 0,
            Country = request.Country,
            Currency = request.Currency,
            Platform = request.Platform,
            PlayerId = request.PlayerId,
            ProductId = request.ProductId,
        });

    public Task<CompletePaymentResponse> CompletePayment(CompletePaymentRequest request, CancellationToken cancellation = default) =>
        Task.FromResult(new CompletePaymentResponse());

    public Task<GetTransactionResponse> GetTransaction(GetTransactionRequest request, CancellationToken cancellation = default) =>
        Task.FromResult(new GetTransactionResponse
        {
            Platform = request.Platform,
            TransactionId = request.TransactionId,
            Status = PaymentStatus.Validated,
        });

    // The game never calls the following methods.
    Task<PaymentNotificationResponse> IPayment.Notification(PaymentNotificationRequest request, CancellationToken cancellation) =>
        throw new NotImplementedException();
    Task<GetExchangeRateResponse> ICurrency.GetExchangeRate(GetExchangeRateRequest request, CancellationToken cancellation) =>
        throw new NotImplementedException();
    Task IStat.SendStatistic(SendToKolbrinRequest request, CancellationToken cancellation) => throw new NotImplementedException();
    Task IStat.SendStatistic(SendToAppsflyerRequest request, CancellationToken cancellation) => throw new NotImplementedException();
    Task IStat.SendStatistic(SendToProjectRequest request, CancellationToken cancellation) => throw new NotImplementedException();
    Task<GetTaxResponse> ITax.GetTax(GetTaxRequest request, CancellationToken cancellation) => throw new NotImplementedException();
    Task<CreateTransactionResponse> ITransaction.CreateTransaction(CreateTransactionRequest request, CancellationToken cancellation) =>
        throw new NotImplementedException();
    Task<UpdateTransactionResponse> ITransaction.UpdateTransaction(UpdateTransactionRequest request, CancellationToken cancellation) =>
        throw new NotImplementedException();
    Task<GetPlayerTransactionsResponse[]> ITransaction.GetPlayerTransactions(GetPlayerTransactionsRequest request, CancellationToken cancellation) =>
        throw new NotImplementedException();
    Task<GetTransactionsResponse[]> ITransaction.GetTransactions(GetTransactionsRequest request, CancellationToken cancellation) =>
        throw new NotImplementedException();
    Task<GetProductTransactionsResponse[]> ITransaction.GetProductTransactions(GetProductTransactionsRequest request, CancellationToken cancellation) =>
        throw new NotImplementedException();
    Task<ValidationReceiptResponse> IValidation.ValidationReceipt(ValidationReceiptRequest request, CancellationToken cancellation) =>
        throw new NotImplementedException();
    Task<IsPaymentExistResponse> IValidation.IsPaymentExist(IsPaymentExistRequest request, CancellationToken cancellation) =>
        throw new NotImplementedException();
    Task<bool> IValidation.IsPaymentRefunded(IsPaymentRefundedRequest request, CancellationToken cancellation) => throw new NotImplementedException();
    Task<GetSubscriptionResponse[]> ISubscription.GetSubscriptions(GetSubscriptionsRequest request, CancellationToken cancellation) =>
        throw new NotImplementedException();
    Task<GetSubscriptionResponse> ISubscription.GetSubscription(GetSubscriptionRequest request, CancellationToken cancellation) =>
        throw new NotImplementedException();
}
