using Corvane.Modules;

namespace Corvane;

/// <summary>Turns the goods of an order into its award.</summary>
public static class OrderAwardGenerator
{
    /// <summary>Money, then experience, for what the goods are worth with the player's upgrades.</summary>
    public static ItemStack[] GenerateAward(IEnumerable<ItemStack> required, IOrderAwardData data)
    {
        var recipes = Recipes.InstanceReadonly;
        int money = 0, exp = 0;
        foreach (var stack in required)
        {
            money += stack.amount * recipes.GetMoneyCount(stack.item!);
            exp += stack.amount * recipes.GetExpCount(stack.item!);
        }
        return GenerateAward(money, exp, data);
    }

    /// <summary>A random part of the experience is traded for money, or the other way about. One draw, unless there is nothing to trade.</summary>
    public static ItemStack[] GenerateAward(int sumMoney, int sumExp, IOrderAwardData data)
    {
        int money = Round(data.MoneyMultiplier.Current * sumMoney);
        int exp = Round(data.ExpMultiplier.Current * sumExp);
        int limit = Round(Math.Min(exp, money / data.ExpToMoneyConversion) * data.MaxExpMoneyConversionFactor);
        int shift = RNG.Instance.Range(-limit, limit);
        return [ItemStack.Money(money + Round(data.ExpToMoneyConversion * shift)), ItemStack.Experience(exp - shift)];
    }

    static int Round(float value) => IntMath.Truncate(MathF.Round(value));
}
