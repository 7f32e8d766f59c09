namespace Corvane.Contracts;

/// <summary>Asks the billing service whether a receipt is genuine, without storing a payment.</summary>
public sealed class ValidationReceiptRequest
{
    public string? Platform { get; set; }
    public string? ProductId { get; set; }
    public string? Receipt { get; set; }
}

/// <summary>The response to a <see cref="ValidationReceiptRequest"/>.</summary>
public sealed class ValidationReceiptResponse
{
    public string? TransactionId { get; set; }

    /// <summary>The date of the purchase. The game doesn't use it; the service defines its unit.</summary>
    public int Date { get; set; }

    /// <summary>The store's token for the purchase.</summary>
    public string? Token { get; set; }
}

/// <summary>Asks for the payment to which a receipt belongs.</summary>
public sealed class IsPaymentExistRequest
{
    public string? Platform { get; set; }
    public string? Receipt { get; set; }
}

/// <summary>The response to an <see cref="IsPaymentExistRequest"/>.</summary>
public sealed class IsPaymentExistResponse
{
    /// <summary>The decoded receipt.</summary>
    public ReceiptData? Receipt { get; set; }

    public PaymentStatus Status { get; set; }

    /// <summary>The environment of the store that has issued the receipt, for example one for tests.</summary>
    public string? Environment { get; set; }
}

/// <summary>Asks whether the player has got the money for a purchase back. The response is a bool.</summary>
public sealed class IsPaymentRefundedRequest
{
    public string? Platform { get; set; }
    public string? ProductId { get; set; }

    /// <inheritdoc cref="ValidationReceiptResponse.Token"/>
    public string? Token { get; set; }
}

/// <summary>A receipt from the App Store, with the store's own names and values.</summary>
/// <remarks>It contains each date three times: as text, in milliseconds and in Pacific time. The game doesn't read these values.</remarks>
public class ReceiptData
{
    public string? ReceiptType { get; set; }
    public int AdamId { get; set; }
    public int AppItemId { get; set; }
    public string? BundleId { get; set; }
    public string? ApplicationVersion { get; set; }
    public int DownloadId { get; set; }
    public int VersionExternalIdentifier { get; set; }
    public string? ReceiptCreationDate { get; set; }
    public string? ReceiptCreationDateMs { get; set; }
    public string? ReceiptCreationDatePst { get; set; }
    public string? RequestDate { get; set; }
    public string? RequestDateMs { get; set; }
    public string? RequestDatePst { get; set; }
    public string? OriginalPurchaseDate { get; set; }
    public string? OriginalPurchaseDateMs { get; set; }
    public string? OriginalPurchaseDatePst { get; set; }
    public string? OriginalApplicationVersion { get; set; }
    public List<InAppData>? InApp { get; set; }

    /// <summary>One purchase on the receipt.</summary>
    public class InAppData
    {
        public string? Quantity { get; set; }
        public string? ProductId { get; set; }
        public string? TransactionId { get; set; }
        public string? OriginalTransactionId { get; set; }
        public string? PurchaseDate { get; set; }
        public string? PurchaseDateMs { get; set; }
        public string? PurchaseDatePst { get; set; }
        public string? OriginalPurchaseDate { get; set; }
        public string? OriginalPurchaseDateMs { get; set; }
        public string? OriginalPurchaseDatePst { get; set; }
        public string? IsTrialPeriod { get; set; }
    }
}
