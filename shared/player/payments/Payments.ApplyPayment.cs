using System.Globalization;
using Corvane.Contracts;

namespace Corvane.Modules;

public sealed partial class Payments
{
    /// <summary>Checks the receipt of a purchase for real money, and gives the player the purchased content.</summary>
    /// <remarks>
    /// The billing service first creates a payment from the receipt. If that is valid, the player receives the content. When the profile has been
    /// saved with it, the billing service completes the payment. This request never fails: the response contains the result.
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

        /// <summary>The place in the game where the player started the purchase.</summary>
        public string? location;

        /// <summary>Whether to simulate that the billing service can't check the receipt yet. Only for tests.</summary>
        public bool simulateError;

        protected override async Task Process(Payments payments, PaymentResponse response)
        {
            if (payments.IsGranted(transactionId))
            {
                response.status = (int)PaymentStatus.Completed;
                return;
            }

            // The product's id in the store, according to its record. Stays empty if the request itself is invalid.
            string package = "";
            try
            {
                if (string.IsNullOrWhiteSpace(receipt))
                    throw new PaymentException("Invalid transaction receipt");
                if (!float.IsFinite(price) || price < 0)
                    throw new PaymentException(string.Create(CultureInfo.InvariantCulture, $"Invalid price {price}"));
                var id = payments.BeginPayment(productId, platform);
                var purchasable = GameData.AsInterface<IPurchasable>(id, throwOnNotFound: true)!;
                package = purchasable.platformPurchaseId;

                var payment = simulateError ? SimulateUnchecked(purchasable) : await Create(package);
                Apply(payments, id, package, payment, response);
            }
            catch (Exception exception)
            {
                Report(exception, package, response);
            }
        }

        /// <summary>Creates the payment in the billing service, which checks the receipt.</summary>
        Task<CreatePaymentResponse> Create(string package) => Billing().CreatePayment(new()
        {
            Platform = ((BillingPlatform)platform).ToString(),
            PlayerId = Profile.current!.id,
            ProductId = package,
            Cost = price,
            Currency = currency,
            Country = country,
            Receipt = receipt,
        });

        /// <summary>Returns what the billing service answers while it can't check the receipt yet. Contains only what <see cref="Apply"/> then reads.</summary>
        static CreatePaymentResponse SimulateUnchecked(IPurchasable purchasable) => new()
        {
            Status = PaymentStatus.Created,
            CostUsd = purchasable.paymentCostUsd,
            TaxUsd = 0,
        };

        /// <summary>Gives the player the purchased content if the billing service has accepted the payment.</summary>
        /// <remarks>If the service hasn't checked the receipt yet (<see cref="PaymentStatus.Created"/>), nothing happens. The client tries later.</remarks>
        void Apply(Payments payments, ItemId id, string package, CreatePaymentResponse payment, PaymentResponse response)
        {
            // If the billing service returns no id, use the store's id, so that a repeated payment is recognized.
            string? billingId = string.IsNullOrEmpty(payment.TransactionId) ? transactionId : payment.TransactionId;
            if (Profile.current is ServerProfile server && billingId != null)
                server.SetTransactionId(billingId);

            // The billing service must return both amounts. If one is null, this throws, and Process reports an unexpected error.
            float costUsd = (float)payment.CostUsd!.Value;
            float taxUsd = (float)payment.TaxUsd!.Value;
            response.status = (int)payment.Status;
            response.costUsd = costUsd;
            Logger.Current.Log($"Payment created with cost {costUsd} and status {payment.Status}");

            if (payment.Status == PaymentStatus.Errored)
            {
                response.error = "Unexpected payment error";
                AnalyticsEvent.CreatePaymentFailed(package, transactionId, location).ServerTrack();
                Logger.Current.LogError($"Unexpected payment error: {package} {transactionId} {location}");
            }
            else if (payment.Status == PaymentStatus.Validated)
            {
                Grant(payments, id, costUsd, billingId, response);
                AnalyticsEvent.CreatePaymentAccepted(payment.Currency, package, taxUsd, transactionId, costUsd, location).ServerTrack();
                CompleteAfterSave(billingId, package, payment.Platform);
            }
        }

        /// <summary>Gives the purchased content completely or not at all, because a failed payment is tried again later.</summary>
        void Grant(Payments payments, ItemId id, float costUsd, string? billingId, PaymentResponse response)
        {
            try
            {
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
                payments.CompletePayment(id, costUsd, response);
                payments.RememberGranted(transactionId, billingId);
            }
        }

        /// <summary>Reports the payment as completed to the billing service, but only after the profile has been saved with the bought items.</summary>
        void CompleteAfterSave(string? billingId, string package, string? billingPlatform)
        {
            if (Profile.current is not ServerProfile server)
                return;

            // The billing service sends this event to analytics, so the player's data must be added here.
            var completed = AnalyticsEvent.CreatePaymentCompleted(package, transactionId, location);
            completed.OnDispatch(server);
            completed.OnInvalidate(server);
            var request = new CompletePaymentRequest
            {
                TransactionId = billingId,
                Platform = billingPlatform,
                // Selects the analytics services that receive the purchase. Kolbrin is one of them.
                Stat = new() { Kolbrin = true, Appsflyer = DescribeDevice(), Project = completed.GetDataElements() },
            };
            var billing = Billing();
            server.AddAfterProfileSaved(() => billing.CompletePayment(request));
            // Nothing needs the id any more. Without it, code that is added later can't report or complete the payment again.
            transactionId = null;
        }

        /// <summary>Returns the ids by which the advertising service recognises the device. Which one it needs depends on the store.</summary>
        AppsflyerData DescribeDevice()
        {
            string? advertisingId = Status.InstanceReadonly.advertisingId;
            bool isApple = (BillingPlatform)platform == BillingPlatform.Ios;
            bool isAndroid = (BillingPlatform)platform is BillingPlatform.Google or BillingPlatform.Huawei;
            return new()
            {
                AppsflyerId = appsflyerId,
                Idfa = isApple ? advertisingId : null,
                AdvertisingId = isAndroid ? advertisingId : null,
            };
        }

        /// <summary>Writes the reason for a failed payment into the response, the log and analytics.</summary>
        void Report(Exception exception, string package, PaymentResponse response)
        {
            response.status = (int)PaymentStatus.Errored;
            response.error = exception is PaymentException
                ? exception.Message
                : $"Unexpected payment exception: {exception.Message}\n{SharedUtils.GetStackTrace(exception)}";
            Logger.Current.LogException(exception);
            AnalyticsEvent.CreatePaymentFailed(package, transactionId, location).ServerTrack();
        }

        static IBillingService Billing() => SharedLogicCore.Instance!.ServiceLocator!.Resolve<IBillingService>();
    }
}
