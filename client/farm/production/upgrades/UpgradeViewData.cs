namespace Corvane.Gui.Farm;

/// <summary>One kind of upgrade at one moment.</summary>
/// <param name="UpgradeData">The kind.</param>
/// <param name="Value">All that it has brought so far.</param>
/// <param name="Steps">How often it was bought.</param>
/// <param name="NeedLevel">The factory's level that opens the next step; -1 when it is open.</param>
public sealed record UpgradeViewData(RecipesUpgradeData UpgradeData, int Value, int Steps, int NeedLevel)
{
    public bool Locked => NeedLevel > 0 && !MaxSteps;

    public bool MaxSteps => Steps >= UpgradeData.MaxSteps;

    public bool CanUpgrade => !MaxSteps && !Locked;

    /// <summary>What the next step adds.</summary>
    public LString FormatStep => Format(UpgradeData, UpgradeData.step, withPlus: true);

    public LString FormatValue => Format(UpgradeData, Value, withPlus: false);

    /// <summary>What it will have brought then.</summary>
    public LString FormatStepped => Format(UpgradeData, Value + UpgradeData.step, withPlus: false);

    /// <summary>What an upgrade brings, as players read it.</summary>
    /// <param name="upgrade">Its kind.</param>
    /// <param name="value">Percent or pieces.</param>
    /// <param name="withPlus">Pieces that are added get a sign, as percents always do.</param>
    public static LString Format(RecipesUpgradeData upgrade, int value, bool withPlus) => upgrade.InPercentage
        ? value < 0 ? GlobalKeys.Percentage[value] : GlobalKeys.PlusPercent[value]
        : value < 0 || !withPlus ? value : GlobalKeys.PlusValue[value];
}
