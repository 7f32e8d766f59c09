using System.Globalization;
using Corvane.Contracts;

namespace Corvane.Modules;

public sealed partial class Payments
{
    /// <summary>Checks the receipt of a purchase for real money, and gives the player the purchased content.</summary>
    /// <remarks>
    /// <para>The billing service first creates a payment from the receipt. If that is valid, the player receives the content. When the profile has been
    /// saved with it, the billing service completes the payment.</para>
    /// <para>This request never fails: the response contains the result. If the service hasn't checked the receipt yet, the response has the status
    /// <see cref="PaymentStatus.Created"/>, and the client sends the request again later.</para>
    /// </remarks>
    public sealed class ApplyPayment : AsyncRequest<PaymentResponse>
    {
        /// <summary>The product's id in the store.</summary>
        public string? productId;

        public string? receipt;

        /// <summary>The price in <see cref="currency"/>.</summary>
        public float price;

        public string? currency;

        /// <summary>The id by which the advertising service attributes the purchase to an advertisement.</summary>
        public string? appsflyerId;

        /// <summary>The <see cref="BillingPlatform"/> as a number.</summary>
        public int platform;

        public string? country;

        /// <summary>The purchase's id in the store.</summary>
        public string? transactionId;

        /// <summary>The place in the game where the player started the purchase, for analytics.</summary>
        public string? location;

        /// <summary>Whether to simulate that the billing service can't check the receipt yet. Only for tests.</summary>
        public bool simulateError;

        protected override async Task Process(Payments payments, PaymentResponse response)
        {
            // The client sends a purchase again if it hasn't received the response.
            if (payments.IsGranted(transactionId))
            {
                response.status = (int)PaymentStatus.Completed;
                return;
            }

            // The product's id in analytics. Stays empty if the request is invalid.
            string package = "";
            try
            {
                CheckReceiptAndPrice();
                var id = payments.BeginPayment(productId, platform);
                var product = GameData.AsInterface<IPurchasable>(id, throwOnNotFound: true)!;
                package = product.platformPurchaseId;
                await ProcessReceipt(payments, id, product, response);
            }
            catch (Exception exception)
            {
                ReportException(exception, package, response);
            }
        }

        void CheckReceiptAndPrice()
        {
            if (string.IsNullOrWhiteSpace(receipt))
                throw new PaymentException("Invalid transaction receipt");
            if (!float.IsFinite(price) || price < 0)
                throw new PaymentException(string.Create(CultureInfo.InvariantCulture, $"Invalid price {price}"));
        }

        /// <summary>Lets the billing service check the receipt. If it is valid, gives the player the content.</summary>
        async Task ProcessReceipt(Payments payments, ItemId id, IPurchasable product, PaymentResponse response)
        {
            string package = product.platformPurchaseId;
            var billing = new PurchaseBilling(this, package);
            var payment = simulateError
                ? new BillingPayment { Status = PaymentStatus.Created, Id = transactionId, CostUsd = product.paymentCostUsd }
                : await billing.Create();
            // Marks the analytics events about the content with the payment's id. Simulations have another kind of profile, without such a mark.
            if (payment.Id != null && Profile.current is ServerProfile server)
                server.SetTransactionId(payment.Id);
            SetStatus(payment, response);

            switch (payment.Status)
            {
                case PaymentStatus.Errored:
                    ReportRefusal(package, response);
                    break;
                case PaymentStatus.Validated:
                    Grant(payments, id, payment, response);
                    AnalyticsEvent.CreatePaymentAccepted(payment.Currency, package, payment.TaxUsd, transactionId, payment.CostUsd, location).ServerTrack();
                    billing.CompleteAfterSave(payment);
                    transactionId = null; // The purchase is finished.
                    break;
            }
        }

        /// <summary>Copies the status and the price into the response, and logs them.</summary>
        static void SetStatus(BillingPayment payment, PaymentResponse response)
        {
            response.status = (int)payment.Status;
            response.costUsd = payment.CostUsd;
            Logger.Current.Log($"Payment created with cost {payment.CostUsd} and status {payment.Status}");
        }

        /// <summary>Gives the purchased content completely or not at all, because a failed payment is tried again later.</summary>
        void Grant(Payments payments, ItemId id, BillingPayment payment, PaymentResponse response)
        {
            try
            {
                // Simulations can't undo changes.
                if (Profile.current is ServerProfile server)
                    server.DoOrUndo(Give);
                else
                    Give();
            }
            catch
            {
                // Forgets the rewards that the response has recorded until now, because they were undone.
                response.ResponsePreProcess();
                throw;
            }

            void Give()
            {
                payments.CompletePayment(id, payment.CostUsd, response);
                payments.RememberGranted(transactionId, payment.Id);
            }
        }

        /// <summary>Reports that the billing service has refused the payment.</summary>
        void ReportRefusal(string package, PaymentResponse response)
        {
            response.error = "Unexpected payment error";
            AnalyticsEvent.CreatePaymentFailed(package, transactionId, location).ServerTrack();
            Logger.Current.LogError($"Unexpected payment error: {package} {transactionId} {location}");
        }

        /// <summary>Reports why the payment has failed. Only the messages of a <see cref="PaymentException"/> are clear without their stack trace.</summary>
        void ReportException(Exception exception, string package, PaymentResponse response)
        {
            response.status = (int)PaymentStatus.Errored;
            response.error = exception is PaymentException
                ? exception.Message
                : $"Unexpected payment exception: {exception.Message}\n{SharedUtils.GetStackTrace(exception)}";
            Logger.Current.LogException(exception);
            AnalyticsEvent.CreatePaymentFailed(package, transactionId, location).ServerTrack();
        }
    }
}
