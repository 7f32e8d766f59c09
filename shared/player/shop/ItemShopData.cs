namespace Corvane;

/// <summary>A shop that sells one currency, such as expedition energy.</summary>
public abstract class ItemShopData : GameItem
{
    public AdvertisementData? advertisementData;

    /// <summary>How long the hint about a rewarded video stays hidden after the player has opened the shop.</summary>
    public Duration advNotifierHidePeriod = Duration.Hours(8);

    public abstract IStockExchangeInfo Exchange { get; }

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        (Exchange as IDataValidate)?.Validate(context, result);
    }
}
