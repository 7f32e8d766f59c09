using System.Globalization;
using Corvane.Contracts;

namespace Corvane.Modules;

public sealed partial class Payments
{
    /// <summary>Checks the receipt of a purchase for real money, and gives the player the purchased content.</summary>
    /// <remarks>
    /// <para>The billing service first creates a payment from the receipt. If that is valid, the player receives the content. When the profile has been
    /// saved with it, the billing service completes the payment.</para>
    /// <para>The request doesn't fail if the payment does: the response reports the error instead. If the service hasn't checked the receipt yet, the
    /// response has the status <see cref="PaymentStatus.Created"/>, and the client sends the request again later.</para>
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

        /// <summary>The purchase's id in the store. Purchases without an id are allowed, but aren't recognized if the client sends them again.</summary>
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

            // Fills the response, and reports the same to analytics and the log.
            var report = new PaymentReport(this, response);
            try
            {
                CheckReceiptAndPrice();
                var id = payments.BeginPayment(productId, platform);
                var product = GameData.AsInterface<IPurchasable>(id, throwOnNotFound: true)!;
                report.Package = product.platformPurchaseId;

                var billing = new PurchaseBilling(this, product);
                var payment = await billing.Create();
                report.Created(payment);
                switch (payment.Status)
                {
                    case PaymentStatus.Validated:
                        Grant(payments, id, payment, response);
                        // If a later step fails, the response reports an error, but the player keeps the content. The client asks again after its next
                        // start, and gets the status Completed.
                        report.Accepted(payment);
                        billing.CompleteAfterSave(payment);
                        transactionId = null; // The purchase is finished.
                        break;
                    case PaymentStatus.Errored:
                        report.RefusedByBilling();
                        break;
                    case PaymentStatus.Created:
                        // The service hasn't checked the receipt yet. The client asks again later.
                        break;
                }
            }
            catch (Exception exception)
            {
                report.FailedWith(exception);
            }
        }

        /// <summary>Throws an exception if the receipt is missing or the price is impossible.</summary>
        void CheckReceiptAndPrice()
        {
            if (string.IsNullOrWhiteSpace(receipt))
                throw new PaymentException("Invalid transaction receipt");
            if (!float.IsFinite(price) || price < 0)
                throw new PaymentException(string.Create(CultureInfo.InvariantCulture, $"Invalid price {price}"));
        }

        /// <summary>Gives the purchased content completely or not at all, because a failed payment is tried again later.</summary>
        void Grant(Payments payments, ItemId id, BillingPayment payment, PaymentResponse response)
        {
            try
            {
                Profile.current!.DoOrUndo(() => payments.CompleteStorePayment(id, transactionId, payment, response));
            }
            catch
            {
                // DoOrUndo has restored the profile, but not the list of rewards for the response.
                response.ForgetRewards();
                throw;
            }
        }
    }
}
