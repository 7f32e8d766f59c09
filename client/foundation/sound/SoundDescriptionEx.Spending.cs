namespace Corvane;

// Chooses the sound for a payment.
public static partial class SoundDescriptionEx
{
    public static void PlaySpendResources(this ItemStack stack) => PlaySpendResources([stack]);

    /// <summary>Plays one sound for everything that the player spends: that of diamonds, otherwise of coins, otherwise of materials.</summary>
    public static void PlaySpendResources(this IEnumerable<ItemStack> stacks)
    {
        // A price of 0 makes no sound.
        ItemStack[] spent = [.. stacks.Where(stack => stack.exists)];
        if (spent.Any(stack => stack.IsCurrency(CurrencyType.Cash)))
            SoundConfig.C.spendCash.PlayOnceInUI();
        else if (spent.Any(stack => stack.IsCurrency(CurrencyType.Money)))
            SoundConfig.C.spendMoney.PlayOnceInUI();
        else if (spent.Any(stack => stack.item is { category: ItemData.Category.Materials }))
            SoundConfig.C.spendMaterial.PlayOnceInUI();
    }
}
