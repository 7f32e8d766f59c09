namespace Corvane.Gui.Events;

/// <summary>A perk of the season and the player's level of it.</summary>
/// <param name="state">The player's level of the perk, or null if the player doesn't have it.</param>
/// <param name="stages">The stages that give the perk or raise its level.</param>
public sealed record PerkViewData(PerkData perk, PerkState? state, IReadOnlyList<PerkViewData.StageData> stages)
{
    public bool IsActive => state != null;

    public bool IsMaxLevel => state is { } own && own.level >= stages.Count;

    /// <summary>The player's level of the perk, or 1 if the player doesn't have it.</summary>
    public int Level => state?.level ?? 1;

    /// <summary>Whether a later stage can raise the perk's level. False without the golden pass, or if the perk is at its highest level.</summary>
    public bool CanUpgrade => !IsMaxLevel && SeasonPass.InstanceReadonly.progress is { HasGoldenPass: true };

    /// <summary>The stage that gives the next level, or null at the highest level.</summary>
    public StageData? NextStage => stages.ElementAtOrDefault(state?.level ?? 0);

    /// <summary>A stage that gives the perk or raises its level.</summary>
    public sealed record StageData(int index, SeasonPassAwardData.Section section);

    /// <summary>Returns the effect of a perk as a text, such as "+5%", "-10%" or "+1".</summary>
    public static LString GetAmountText(PerkData perk, int level)
    {
        int amount = perk.GetAmount(level);
        return perk.InPercentage ? (amount < 0 ? GlobalKeys.Percentage : GlobalKeys.PlusPercent)[amount]
            : amount < 0 ? (LString)$"{amount}"
            : GlobalKeys.PlusValue[amount];
    }

    public static LString GetDescription(PerkData perk, int level) => SeasonPassPerkView.DescText[perk.type]![GetAmountText(perk, level)];

    public LString GetAmount() => GetAmountText(perk, Level);

    public LString GetDescText() => GetDescription(perk, Level);
}
