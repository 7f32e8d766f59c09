/*
 * Turns a stack into an icon string by its type: fixed names for experience, population,
 * prosperity and five currencies, the guid of the item's icon for item stacks, and "question" for
 * the rest, including a currency without a case.
 */
namespace Corvane.Gui;

public static class IconExtentions
{
    /// <summary>The picture of what is in the stack.</summary>
    public static string GetIcon(this ItemStack stack) => stack.stackType switch
    {
        StackType.Experience => "exp",
        StackType.Population => "population",
        StackType.Prosperity => "prosperity",
        StackType.Currency => (CurrencyType)stack.index switch
        {
            CurrencyType.Cash => "cash",
            CurrencyType.Money => "money",
            CurrencyType.StoryPoints => "storyPoints",
            CurrencyType.BlastEnergy => "blastEnergy",
            CurrencyType.ExpeditionEnergy => "expeditionEnergy",
            _ => "question",
        },
        _ => stack.IsAnyItem ? GameData.As<GameItem>(stack.itemId)!.icon.guid : "question",
    };
}
