namespace Corvane.Gui.Farm;

/// <summary>The current state of one kind of upgrade for a factory.</summary>
/// <param name="Value">The current total in percent or units: the value without upgrades plus the effect of all steps that were bought.</param>
/// <param name="NeedLevel">The factory level that unlocks the next step, or -1 if the step is already unlocked.</param>
public sealed record UpgradeViewData(RecipesUpgradeData UpgradeData, int Value, int Steps, int NeedLevel)
{
    public bool Locked => NeedLevel > 0 && !MaxSteps;

    public bool MaxSteps => Steps >= UpgradeData.MaxSteps;

    public bool CanUpgrade => !MaxSteps && !Locked;

    /// <summary>The text for the effect of the next step.</summary>
    public LString FormatStep => Format(UpgradeData, UpgradeData.step, withPlus: true);

    public LString FormatValue => Format(UpgradeData, Value, withPlus: false);

    /// <summary>The text for the total value after the next step.</summary>
    public LString FormatStepped => Format(UpgradeData, Value + UpgradeData.step, withPlus: false);

    /// <summary>Returns the effect of an upgrade as a text for the player.</summary>
    /// <param name="value">The effect, in percent or units.</param>
    /// <param name="withPlus">Whether a number of units gets a plus sign. Percentages always have a plus or minus sign.</param>
    public static LString Format(RecipesUpgradeData upgrade, int value, bool withPlus) => upgrade.InPercentage
        ? value < 0 ? GlobalKeys.Percentage[value] : GlobalKeys.PlusPercent[value]
        : value < 0 || !withPlus ? value : GlobalKeys.PlusValue[value];
}
