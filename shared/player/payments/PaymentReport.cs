using Corvane.Contracts;

namespace Corvane.Modules;

/// <summary>Reports how the payment for a purchase went: to the client, to analytics and to the log.</summary>
/// <param name="purchase">The request with which the client has reported the purchase.</param>
/// <param name="response">The response to the client.</param>
sealed class PaymentReport(Payments.ApplyPayment purchase, Payments.PaymentResponse response)
{
    /// <summary>The product's id in the store. The request sets it when it has found the product. Until then, it is empty.</summary>
    public string Package { get; set; } = "";

    /// <summary>Tells the client and the log the status and the price of a payment that the billing service has created.</summary>
    public void Created(BillingPayment payment)
    {
        response.status = (int)payment.Status;
        response.costUsd = payment.CostUsd;
        Logger.Current.Log($"Payment created with cost {payment.CostUsd} and status {payment.Status}");
    }

    /// <summary>Reports that the player has received the purchase.</summary>
    public void Accepted(BillingPayment payment) => AnalyticsEvent.CreatePaymentAccepted(
        payment.Currency, Package, payment.TaxUsd, purchase.transactionId, payment.CostUsd, purchase.location).ServerTrack();

    /// <summary>Reports that the billing service has refused the payment.</summary>
    public void RefusedByBilling()
    {
        const string error = "Unexpected payment error";
        Fail(error);
        Logger.Current.LogError($"{error}: {Package} {purchase.transactionId} {purchase.location}");
    }

    /// <summary>Reports that the payment has failed with an exception.</summary>
    public void FailedWith(Exception exception)
    {
        Logger.Current.LogException(exception);
        // The client only logs the text. The messages of a PaymentException are clear without their stack trace.
        Fail(exception is Payments.PaymentException
            ? exception.Message
            : $"Unexpected payment exception: {exception.Message}\n{SharedUtils.GetStackTrace(exception)}");
    }

    void Fail(string error)
    {
        response.status = (int)PaymentStatus.Errored;
        response.error = error;
        AnalyticsEvent.CreatePaymentFailed(Package, purchase.transactionId, purchase.location).ServerTrack();
    }
}
