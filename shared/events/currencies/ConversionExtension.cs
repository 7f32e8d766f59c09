using Corvane.Modules;

namespace Corvane;

/// <summary>Exchanges the player's remaining event currencies for rewards when an event ends.</summary>
public static class ConversionExtension
{
    public static ConversionInfo ConvertCurrencies(this EventData eventData, TransactionInfo transactionInfo)
    {
        var result = new ConversionInfo();
        if (eventData is IEventWithLifeShopData { CurrencyShopData: { useConversion: true } lives } withLives)
            ConvertCurrency(result, withLives.EventCurrencyCost, lives.conversionSettings, transactionInfo);
        if (eventData is IEventWithShopData withShop)
            foreach (var currency in withShop.ShopData.EnumerateCurrencies())
                Convert(currency);
        if (eventData is IEventWithMainRewardData withReward)
            Convert(withReward.MainRewardData.Currency);
        return result;

        void Convert(EventCurrencySettings currency)
        {
            if (currency.ConversionData is { } options)
                ConvertCurrency(result, currency.CurrencyStack, options, transactionInfo);
        }
    }

    /// <summary>Takes the player's whole amount of one currency and gives the rewards for it.</summary>
    /// <param name="result">Receives the amount and the rewards, so that the client can show them.</param>
    /// <param name="currency">The currency. Its amount is ignored.</param>
    /// <param name="options">The rewards for the currency.</param>
    /// <param name="transactionInfo">The reason for the exchange, for analytics.</param>
    public static void ConvertCurrency(ConversionInfo result, ItemStack currency, ConversionOptions options, TransactionInfo transactionInfo)
    {
        var inventory = Inventory.Instance;
        var held = currency.WithAmount(inventory.Count(currency));
        if (held.amount == 0 || options.amountPerReward <= 0)
            return;

        var rewards = Convert(options, held);
        result.currencies.Add(held);
        result.rewards.Add(rewards);
        inventory.Spend(held, transactionInfo);
        inventory.Award(rewards, checkStorage: false, transactionInfo);
    }

    /// <summary>Returns the rewards for an amount of a currency.</summary>
    public static ItemStack[] Convert(ConversionOptions options, ItemStack currency)
    {
        if (options.amountPerReward <= 0)
            return [];
        float share = (float)currency.amount / options.amountPerReward;
        int count = IntMath.Truncate(options.round switch
        {
            ConversionOptions.RoundType.Ceil => MathF.Ceiling(share),
            ConversionOptions.RoundType.Floor => MathF.Floor(share),
            ConversionOptions.RoundType.Round => MathF.Round(share),
            _ => share,
        });
        return [.. options.reward.Select(stack => stack.WithAmount(WalletMath.Multiply(stack.amount, count)))];
    }
}
