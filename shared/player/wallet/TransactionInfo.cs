namespace Corvane;

/// <summary>Why the wallet changes, for analytics and for those who watch the wallet.</summary>
public sealed class TransactionInfo
{
    public readonly TransactionSource source;

    /// <summary>What the change is about: an item, a building, a chest, an offer.</summary>
    public readonly ItemId? id;

    /// <summary>A part of that item, or a number that the source gives a meaning: a level, an order.</summary>
    public readonly FileId? fid;

    /// <summary>Free text for analytics, often JSON.</summary>
    public readonly string? details;

    /// <summary>The place in the game, for sources that can happen anywhere.</summary>
    public readonly LocationType? customLocation;

    /// <summary>This is a purchase that counts toward a daily limit.</summary>
    public bool dailyBuy;

    public TransactionInfo(TransactionSource source, ItemId? id = null, FileId? fid = null,
        LocationType? customLocation = null, string? details = null)
    {
        this.source = source;
        this.id = id;
        this.fid = fid;
        this.customLocation = customLocation;
        this.details = details;
    }

    public TransactionInfo(TransactionSource source, GameItemComponent component, string? details = null)
        : this(source, component.ItemId, component.fileId, details: details)
    {
    }

    public TransactionInfo(TransactionSource source, ItemId id, int extra, string? details = null)
        : this(source, id, (FileId)extra, details: details)
    {
    }

    public TransactionInfo(TransactionSource source, int extra, string? details = null)
        : this(source, null, (FileId)extra, details: details)
    {
    }

    public TransactionInfo(TransactionSource source, ITransactionItem item) : this(source, item.ItemId, item.FileId)
    {
    }

    public static implicit operator TransactionInfo(TransactionSource source) => new(source);

    /// <summary>Where analytics count the change; null when the source happens nowhere in particular.</summary>
    public LocationType? Location => TransactionLocations.Get(source, customLocation);
}
