/*
 * Checks the price text that VornProduct derives from an amount and a currency code.
 */
using System.Globalization;

namespace Corvane.Client.Tests;

public class StorePriceTests
{
    /// <summary>
    /// Whole dollars lose their decimals, and ABC, which has no symbol, precedes the amount.
    /// </summary>
    [Theory]
    [InlineData("1990.00", "USD", "$1 990")]
    [InlineData("1.99", "USD", "$1.99")]
    [InlineData("1.99", "ABC", "ABC1.99")]
    public void PricesAreFormattedForTheirCurrency(string price, string currency, string text) => Assert.Equal(text, new VornProduct(
        new() { Id = "", Title = "", PriceText = "", Price = decimal.Parse(price, CultureInfo.InvariantCulture), Currency = currency }).LocalizedPriceString);
}
