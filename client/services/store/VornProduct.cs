using System.Globalization;

namespace Corvane.Services;

/// <summary>A product of the platform's store. Keeps the receipt of its payment even after the payment was confirmed.</summary>
public sealed class VornProduct(StoreProduct product) : IProduct
{
    static readonly Dictionary<string, NumberFormatInfo> CurrencyFormats = [];

    public StoreProduct Product => product;

    public string ProductId => product.Id;
    public string Receipt { get; } = product.Receipt ?? "";
    public string TransactionID { get; } = product.TransactionId ?? "";
    public bool AvailableToPurchase => product.IsAvailable;
    public float Price => (float)product.Price;
    public string Currency => product.Currency;
    public string LocalizedTitle => product.Title;
    public string LocalizedPriceString { get; } = product.Price.ToString("C", GetCurrencyFormat(product.Currency, product.Price));

    /// <summary>Returns the usual format of a currency, but always with spaces between thousands. Whole prices have no decimals.</summary>
    static NumberFormatInfo GetCurrencyFormat(string currency, decimal price)
    {
        if (!CurrencyFormats.TryGetValue(currency, out var format))
        {
            // Under Wine, this list contains the invariant culture, which has no region.
            var culture = CultureInfo.GetCultures(CultureTypes.SpecificCultures)
                .FirstOrDefault(culture => culture.Name != "" && new RegionInfo(culture.Name).ISOCurrencySymbol == currency);
            format = (NumberFormatInfo?)culture?.NumberFormat.Clone() ?? new() { CurrencySymbol = currency };
            format.CurrencyGroupSeparator = " ";
            CurrencyFormats[currency] = format;
        }
        format.CurrencyDecimalDigits = decimal.IsInteger(price) ? 0 : 2;
        return format;
    }
}
