namespace Corvane.Gui.Events;

/// <summary>A perk of the season, as the player has it.</summary>
/// <param name="perk">The perk.</param>
/// <param name="level">0 while the player hasn't got it.</param>
/// <param name="nextStage">The lamp with its next level; -1 when there is none.</param>
/// <param name="place">In the row.</param>
public sealed record PerkViewData(PerkData perk, int level, int nextStage, int place)
{
    /// <summary>Before the player has the perk, its first level counts.</summary>
    public int Level => Math.Max(level, 1);

    /// <summary>"+5%", "-10%", "+1".</summary>
    public static LString GetAmountText(PerkData perk, int level)
    {
        int amount = perk.GetAmount(level);
        return perk.InPercentage ? (amount < 0 ? GlobalKeys.Percentage : GlobalKeys.PlusPercent)[amount] : amount < 0 ? (LString)$"{amount}" : GlobalKeys.PlusValue[amount];
    }

    public static LString GetDescription(PerkData perk, int level) => SeasonPassPerkView.DescText[perk.type]![GetAmountText(perk, level)];
}
