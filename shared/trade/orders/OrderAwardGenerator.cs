using Corvane.Modules;

namespace Corvane;

/// <summary>Computes an order's award from its items.</summary>
public static class OrderAwardGenerator
{
    /// <summary>Computes an order's award from the coins and experience of its items, including the player's upgrades.</summary>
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

    /// <summary>Computes an order's award from the total coins and experience of its items. A random part of one is exchanged for the other.</summary>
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
