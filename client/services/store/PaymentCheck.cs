using Corvane.Modules;
using Corvane.Network;

namespace Corvane.Services;

/// <summary>Lets the server check what the store was paid, and give the goods.</summary>
static class PaymentCheck
{
    /// <summary>Seconds until a payment that isn't checked yet is asked about once more.</summary>
    const float RetryDelay = 6;

    static readonly Lkey UnknownError = "The purchase could not be checked. It will be tried again.";

    /// <param name="product">What was paid.</param>
    /// <param name="platform">Whose store it was.</param>
    /// <param name="location">Where the player has bought it.</param>
    /// <returns>What to tell the player. It never fails.</returns>
    public static async Task<PurchaseResult> Run(IProduct product, Contracts.BillingPlatform platform, LocationType? location)
    {
        try
        {
            var response = await Ask(product, platform, location);
            if (response.status == (int)Contracts.PaymentStatus.Created)
            {
                await RetryDelay;
                response = await Ask(product, platform, location);
            }
            return Judge(product, response);
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            return new(UnknownError, []);
        }
    }

    /// <summary>Who has lost the answer asks again: the server gives nothing twice.</summary>
    static async Task<Payments.PaymentResponse> Ask(IProduct product, Contracts.BillingPlatform platform, LocationType? location)
    {
        while (true)
            try
            {
                return await new Payments.ApplyPayment
                {
                    platform = (int)platform,
                    price = product.Price,
                    currency = product.Currency,
                    receipt = product.Receipt,
                    productId = product.ProductId,
                    country = App.Platform.Device.Region,
                    location = location?.ToString(),
                    transactionId = product.TransactionID,
                    appsflyerId = AppsFlyerWrapper.AppsFlyer,
                    simulateError = IAPManager.SimulateError,
                };
            }
            catch (SharedLogicException failure) when (failure.errorType is ErrorType.Disconnected or ErrorType.NoConnection)
            {
                Log.Warning($"Nobody knows whether {product.ProductId} was given: the connection is lost.");
                await Connection.WaitStableConnection();
            }
    }

    static PurchaseResult Judge(IProduct product, Payments.PaymentResponse response)
    {
        if (response.status == (int)Contracts.PaymentStatus.Created)
            return new(Payments.PaymentProcessing, []);
        if (!string.IsNullOrEmpty(response.error))
        {
            // What the server says is for those who read logs.
            Log.Error($"{product.ProductId} was paid, but not given: {response.error}");
            return new(Payments.PaymentError, []);
        }
        // The game had ended, or the answer was lost, before the player could see it. What it was, only the store still knows.
        return new(response) { News = response.status == (int)Contracts.PaymentStatus.Completed ? (LString)product.LocalizedTitle : null };
    }
}
