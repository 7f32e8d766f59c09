using Corvane.Farm;

namespace Corvane.Gui.Farm;

/// <summary>The current state of one kind of upgrade for a factory.</summary>
/// <param name="Value">The current total in percent or units: the value without upgrades plus the effect of all steps that were bought.</param>
/// <param name="NeedLevel">The factory level that unlocks the next step, or -1 if the factory already has it.</param>
public sealed record UpgradeViewData(RecipesUpgradeData UpgradeData, int Value, int Steps, int NeedLevel)
{
    /// <summary>Whether the factory's level is too low for the next step.</summary>
    public bool Locked => NeedLevel > 0 && !MaxSteps;

    /// <summary>Whether the player has bought all steps.</summary>
    public bool MaxSteps => Steps >= UpgradeData.MaxSteps;

    public bool CanUpgrade => !MaxSteps && !Locked;

    /// <summary>The text for the effect of the next step.</summary>
    public LString FormatStep => Format(UpgradeData, UpgradeData.step, withPlus: true);

    public LString FormatValue => Format(UpgradeData, Value, withPlus: false);

    /// <summary>The text for the total value after the next step.</summary>
    public LString FormatStepped => Format(UpgradeData, Value + UpgradeData.step, withPlus: false);

    public static UpgradeViewData Get(FactoryEntityBehaviour factory, RecipesUpgradeData upgrade)
    {
        int effect = factory.GetUpgradeValue(upgrade.fileId, out int steps);
        return new(upgrade, GetBaseValue(factory.Recipes!, upgrade.type) + effect, steps, GetNeedLevel(upgrade, steps, factory.Level));
    }

    /// <summary>Returns the effect of an upgrade as a text for the player.</summary>
    /// <param name="value">The effect, in percent or units.</param>
    /// <param name="withPlus">Whether a number of units gets a plus sign. Percentages always have a plus or minus sign.</param>
    public static LString Format(RecipesUpgradeData upgrade, int value, bool withPlus)
    {
        if (upgrade.InPercentage)
            return value < 0 ? GlobalKeys.Percentage[value] : GlobalKeys.PlusPercent[value];
        return withPlus && value >= 0 ? GlobalKeys.PlusValue[value] : value;
    }

    /// <summary>Returns how many slots the shelf or the queue has without upgrades, or 0 for other kinds of upgrades.</summary>
    static int GetBaseValue(RecipeHostFactory factory, RecipesUpgradeType type) => type switch
    {
        RecipesUpgradeType.Storage => factory.data.bufferStorage,
        // One slot is for the recipe in the machine, not for the queue.
        RecipesUpgradeType.Slots => factory.BaseSlotCount - 1,
        _ => 0,
    };

    static int GetNeedLevel(RecipesUpgradeData upgrade, int steps, int level)
    {
        int need = upgrade.GetLevelForNextStep(steps, level);
        return need == level ? -1 : need;
    }
}
