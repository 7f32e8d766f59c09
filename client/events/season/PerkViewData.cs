namespace Corvane.Gui.Events;

/// <summary>A perk of the season and the player's level of it. Levels are counted from 1.</summary>
/// <param name="state">The player's level of the perk, or null if the player doesn't have it.</param>
/// <param name="stages">The stages that give the perk or raise its level, one for each level.</param>
public sealed record PerkViewData(PerkData perk, PerkState? state, IReadOnlyList<PerkViewData.StageData> stages)
{
    public bool IsActive => state != null;
    public bool IsMaxLevel => state is { } own && own.level >= stages.Count;

    /// <summary>The level whose effect is shown: the player's or, if the player doesn't have the perk, the first one.</summary>
    public int Level => state?.level ?? 1;

    /// <summary>Whether a later stage can raise the perk's level. False without the golden pass, or if the perk is at its highest level.</summary>
    public bool CanUpgrade => !IsMaxLevel && SeasonPass.InstanceReadonly.progress is { HasGoldenPass: true };

    /// <summary>The stage that gives the next level, or null at the highest level. The first stage gives level 1, so the current level is the index.</summary>
    public StageData? NextStage => stages.ElementAtOrDefault(state?.level ?? 0);

    public sealed record StageData(int index, SeasonPassAwardData.Section section);

    /// <summary>Returns the effect of any perk as a text, such as "+5%", "-10%" or "+1".</summary>
    public static LString GetAmountText(PerkData perk, int level) => perk.GetAmount(level) switch
    {
        var amount when perk.InPercentage => (amount < 0 ? GlobalKeys.Percentage : GlobalKeys.PlusPercent)[amount],
        < 0 and var amount => (LString)$"{amount}",
        var amount => GlobalKeys.PlusValue[amount],
    };

    /// <summary>Returns the description of any perk's effect, such as "Time to build: -10%".</summary>
    public static LString GetDescription(PerkData perk, int level) => SeasonPassPerkView.DescText[perk.type]![GetAmountText(perk, level)];

    // The same two texts for this perk, at its Level.
    public LString GetAmount() => GetAmountText(perk, Level);
    public LString GetDescText() => GetDescription(perk, Level);
}
