using Corvane.Modules;

namespace Corvane;

/// <summary>Exchanges the player's remaining event currencies for rewards when an event ends.</summary>
public static class ConversionExtension
{
    /// <summary>Exchanges all currencies of an event for which this is enabled.</summary>
    /// <param name="eventData">The event.</param>
    /// <param name="transactionInfo">The reason for the exchange, for analytics.</param>
    public static ConversionInfo ConvertCurrencies(this EventData eventData, TransactionInfo transactionInfo)
    {
        var result = new ConversionInfo();
        if (eventData is IEventWithLifeShopData { CurrencyShopData: { useConversion: true } lifeShop } withLives)
            ConvertCurrency(result, withLives.EventCurrencyCost, lifeShop.conversionSettings, transactionInfo);
        if (eventData is IEventWithShopData withShop)
            foreach (var currency in withShop.ShopData.EnumerateCurrencies())
                ConvertIfEnabled(currency);
        if (eventData is IEventWithMainRewardData withReward)
            ConvertIfEnabled(withReward.MainRewardData.Currency);
        return result;

        void ConvertIfEnabled(EventCurrencySettings currency)
        {
            if (currency.ConversionData is { } options)
                ConvertCurrency(result, currency.CurrencyStack, options, transactionInfo);
        }
    }

    /// <summary>Takes the player's whole amount of one currency and gives the rewards for it.</summary>
    /// <remarks>If the amount is too small for a reward, the player loses it without one.</remarks>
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

    /// <summary>Returns the rewards for an amount of a currency, without changing what the player has.</summary>
    public static ItemStack[] Convert(ConversionOptions options, ItemStack currency)
    {
        if (options.amountPerReward <= 0)
            return [];
        // Precise enough, because events give far less than the 16 million units up to which a float is exact.
        float exactCount = (float)currency.amount / options.amountPerReward;
        int count = IntMath.Truncate(options.round switch
        {
            ConversionOptions.RoundType.Ceil => MathF.Ceiling(exactCount),
            ConversionOptions.RoundType.Floor => MathF.Floor(exactCount),
            ConversionOptions.RoundType.Round => MathF.Round(exactCount),
            _ => exactCount,
        });
        return [.. options.reward.Select(stack => stack.WithAmount(WalletMath.Multiply(stack.amount, count)))];
    }
}
