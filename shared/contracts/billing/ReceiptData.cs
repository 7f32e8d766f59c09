namespace Corvane.Contracts;

/// <summary>A receipt from the App Store, as the store decodes it for the billing service. The names and the values are those of the store.</summary>
/// <remarks>It contains each date three times: as text, as a text with the number of milliseconds (Ms), and as text in Pacific time (Pst).</remarks>
public class ReceiptData
{
    /// <summary>The store's environment, such as "Production".</summary>
    public string? ReceiptType { get; set; }

    /// <summary>The store's number for the game, the same as <see cref="AppItemId"/>.</summary>
    public int AdamId { get; set; }

    /// <summary>The store's number for the game.</summary>
    public int AppItemId { get; set; }

    /// <summary>The game's id that its developers have chosen.</summary>
    public string? BundleId { get; set; }

    public string? ApplicationVersion { get; set; }

    /// <summary>The store's number for the player's download of the game.</summary>
    public int DownloadId { get; set; }

    /// <summary>The store's number for the version of the game.</summary>
    public int VersionExternalIdentifier { get; set; }

    public string? ReceiptCreationDate { get; set; }
    public string? ReceiptCreationDateMs { get; set; }
    public string? ReceiptCreationDatePst { get; set; }

    // The time at which the store has decoded the receipt:
    public string? RequestDate { get; set; }
    public string? RequestDateMs { get; set; }
    public string? RequestDatePst { get; set; }

    // The time at which the player first got the game itself, and the version at that time:
    public string? OriginalPurchaseDate { get; set; }
    public string? OriginalPurchaseDateMs { get; set; }
    public string? OriginalPurchaseDatePst { get; set; }
    public string? OriginalApplicationVersion { get; set; }

    /// <summary>What the player has bought in the game.</summary>
    public List<InAppData>? InApp { get; set; }

    /// <summary>One purchase on the receipt.</summary>
    public class InAppData
    {
        public string? Quantity { get; set; }
        public string? ProductId { get; set; }
        public string? TransactionId { get; set; }

        /// <summary>The id of the first purchase if this one restores it or renews a subscription. Otherwise the same as <see cref="TransactionId"/>.</summary>
        public string? OriginalTransactionId { get; set; }

        public string? PurchaseDate { get; set; }
        public string? PurchaseDateMs { get; set; }
        public string? PurchaseDatePst { get; set; }

        // The date of the purchase with the OriginalTransactionId:
        public string? OriginalPurchaseDate { get; set; }
        public string? OriginalPurchaseDateMs { get; set; }
        public string? OriginalPurchaseDatePst { get; set; }

        /// <summary>Whether the player pays nothing yet, because a subscription is in its free trial: "true" or "false".</summary>
        public string? IsTrialPeriod { get; set; }
    }
}
