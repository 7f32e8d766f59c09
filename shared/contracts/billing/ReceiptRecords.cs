namespace Corvane.Contracts;

// The requests that check a purchase without recording a payment, and the responses to them: see IValidation. They are part of the service's contract, but the
// game never sends them, because the service also checks the receipt in each CreatePaymentRequest. So only the service defines the details.

/// <summary>Asks the billing service whether a receipt is genuine.</summary>
public sealed class ValidationReceiptRequest
{
    /// <summary>The store from which the purchase comes: one of the names in <see cref="BillingPlatforms"/>.</summary>
    public string? Platform { get; set; }

    /// <summary>The id under which the store sells the product.</summary>
    public string? ProductId { get; set; }

    /// <summary>The store's receipt, as the client has received it.</summary>
    public string? Receipt { get; set; }
}

/// <summary>The purchase to which a genuine receipt belongs.</summary>
public sealed class ValidationReceiptResponse
{
    public string? TransactionId { get; set; }

    /// <summary>The date of the purchase. The unit isn't known here: the service defines it.</summary>
    public int Date { get; set; }

    /// <summary>The store's token for the purchase, with which an <see cref="IsPaymentRefundedRequest"/> can refer to it.</summary>
    public string? Token { get; set; }
}

/// <summary>Asks for the payment to which a receipt belongs.</summary>
public sealed class IsPaymentExistRequest
{
    /// <inheritdoc cref="ValidationReceiptRequest.Platform"/>
    public string? Platform { get; set; }

    /// <inheritdoc cref="ValidationReceiptRequest.Receipt"/>
    public string? Receipt { get; set; }
}

/// <summary>The payment to which the receipt belongs.</summary>
public sealed class IsPaymentExistResponse
{
    /// <summary>The decoded receipt. The class fits only receipts from the App Store.</summary>
    public ReceiptData? Receipt { get; set; }

    public PaymentStatus Status { get; set; }

    /// <summary>The environment of the store that has issued the receipt, for example one for tests.</summary>
    public string? Environment { get; set; }
}

/// <summary>Asks whether the player has got the money for a purchase back. The response is a bool.</summary>
public sealed class IsPaymentRefundedRequest
{
    /// <inheritdoc cref="ValidationReceiptRequest.Platform"/>
    public string? Platform { get; set; }

    /// <inheritdoc cref="ValidationReceiptRequest.ProductId"/>
    public string? ProductId { get; set; }

    /// <summary>The store's token for the purchase.</summary>
    public string? Token { get; set; }
}
