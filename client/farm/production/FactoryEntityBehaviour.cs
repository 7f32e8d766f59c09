using Corvane.Gui;
using Corvane.Gui.Farm;

namespace Corvane.Farm;

/// <summary>A factory. A sign above it shows the first product on its shelf.</summary>
public sealed class FactoryEntityBehaviour : ProductionEntityBehaviour
{
    public override RecipeHostFactory? Recipes => RecipesHost<RecipeHostFactory>();

    public RecipesUpgrades? Upgrades => Modules.Recipes.InstanceReadonly.upgrades[FactoryData];

    /// <summary>The recipe to which the game is leading the player, or null. When the factory's panel opens, it selects the recipe and resets this.</summary>
    public RecipeData? RecipeToSelect { get; set; }

    public int Level => Upgrades?.Level ?? 1;

    public bool CanUpgrade => Modules.Recipes.InstanceReadonly.CanUpgrade(FactoryData, out _, out var cost) && Inventory.InstanceReadonly.Enough(cost ?? []);

    /// <summary>Returns the total effect that an upgrade has so far, in percent or units.</summary>
    public int GetUpgradeValue(FileId upgrade, out int steps)
    {
        steps = Modules.Recipes.InstanceReadonly.GetUpgradeSteps(FactoryData, upgrade);
        return steps * FactoryData.upgrades?[upgrade]?.step ?? 0;
    }

    FactoryRecipesData FactoryData => (FactoryRecipesData)((ProductionBuildingData)Data).recipes!;

    public override void UpdateRecipes()
    {
        if (Recipes is not { } host)
            return;
        UpdateAgainAt(host.FinishTime);
        if (host.FinishTime.IsActive)
            SetWorkingAnimation();
        else
            SetDoneAnimation();
        (View.Alive() as PlayerEntityView)?.SetOffScreenAnimEnabled(host.FinishTime.IsActive);
        Sign.Show(host.Finished ? host.RecipeFromSlot(0)!.rewards[0].GetIcon() : null, Data.height + .2f);
        UpdateDoneEffect();
    }

    public override void SetLockedState(bool isLocked)
    {
        base.SetLockedState(isLocked);
        UpdateDoneEffect();
    }

    protected override void OnTapBuilt() => ScreenController.Screen<FactoryScreen>().Show(this).Forget();

    void SetWorkingAnimation() => PlayAnimatorAnim("working");

    void SetDoneAnimation() => PlayAnimatorAnim("done");
}
