using Corvane.Network;

namespace Corvane.Services;

/// <summary>Makes the server check a payment and give the product to the player.</summary>
static class PaymentCheck
{
    /// <summary>The time before the server is asked again about a payment that it hasn't checked yet, in seconds.</summary>
    const float RetryDelay = 6;

    static readonly Lkey UnknownError = "The purchase could not be checked. We'll try again.";

    /// <summary>Checks a payment. Never throws.</summary>
    /// <param name="location">Where the player has bought the product, for analytics.</param>
    /// <returns>The rewards, or a message for the player if there was an error.</returns>
    public static async Task<PurchaseResult> Run(IProduct product, Contracts.BillingPlatform platform, LocationType? location)
    {
        try
        {
            var response = await SendReceipt(product, platform, location);
            if (response.status == (int)Contracts.PaymentStatus.Created)
            {
                await RetryDelay;
                response = await SendReceipt(product, platform, location);
            }
            return CreateResult(product, response);
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            return new(UnknownError, []);
        }
    }

    /// <summary>Sends the receipt to the server, and repeats this if the connection is lost. The server gives the product only once for each receipt.</summary>
    static async Task<Payments.PaymentResponse> SendReceipt(IProduct product, Contracts.BillingPlatform platform, LocationType? location)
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
                Log.Warning($"The connection was lost while the server checked the payment for {product.ProductId}. The receipt will be sent again.");
                await Connection.WaitStableConnection();
            }
    }

    static PurchaseResult CreateResult(IProduct product, Payments.PaymentResponse response)
    {
        if (response.status == (int)Contracts.PaymentStatus.Created)
            return new(Payments.PaymentProcessing, []);
        if (!string.IsNullOrEmpty(response.error))
        {
            // The server's message is meant for developers, so it is only logged.
            Log.Error($"The player has paid for {product.ProductId}, but the server hasn't given it: {response.error}");
            return new(Payments.PaymentError, []);
        }
        // "Completed" means that the server gave the product earlier. The response then contains no rewards, so the player only sees the product's name.
        return new(response) { DeliveredEarlier = response.status == (int)Contracts.PaymentStatus.Completed ? (LString)product.LocalizedTitle : null };
    }
}
