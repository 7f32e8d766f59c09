using Corvane.Modules;

namespace Corvane.Gui.Events;

/// <summary>A perk of the season, as the player has it.</summary>
/// <param name="perk">The perk.</param>
/// <param name="state">None while the player hasn't got it.</param>
/// <param name="stages">Those that give it, or raise it.</param>
public sealed record PerkViewData(PerkData perk, PerkState? state, IReadOnlyList<PerkViewData.StageData> stages)
{
    public bool IsActive => state != null;

    public bool IsMaxLevel => state is { } own && own.level >= stages.Count;

    /// <summary>Before the player has the perk, its first level counts.</summary>
    public int Level => state?.level ?? 1;

    /// <summary>The golden side will raise it.</summary>
    public bool CanUpgrade => !IsMaxLevel && SeasonPass.InstanceReadonly.progress is { HasGoldenPass: true };

    /// <summary>The lamp with its next level. None after the last.</summary>
    public StageData? NextStage => stages.ElementAtOrDefault(state?.level ?? 0);

    /// <summary>A lamp that gives the perk.</summary>
    public sealed record StageData(int index, SeasonPassAwardData.Section section);

    /// <summary>"+5%", "-10%", "+1".</summary>
    public static LString GetAmountText(PerkData perk, int level)
    {
        int amount = perk.GetAmount(level);
        return perk.InPercentage ? (amount < 0 ? GlobalKeys.Percentage : GlobalKeys.PlusPercent)[amount] : amount < 0 ? (LString)$"{amount}" : GlobalKeys.PlusValue[amount];
    }

    public static LString GetDescription(PerkData perk, int level) => SeasonPassPerkView.DescText[perk.type]![GetAmountText(perk, level)];

    public LString GetAmount() => GetAmountText(perk, Level);

    public LString GetDescText() => GetDescription(perk, Level);
}
