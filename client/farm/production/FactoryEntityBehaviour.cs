using Corvane.Gui;
using Corvane.Gui.Farm;

namespace Corvane.Farm;

/// <summary>A workshop that makes products from recipes, such as the bakery. A sign above it shows the first product on its shelf.</summary>
public sealed class FactoryEntityBehaviour : ProductionEntityBehaviour
{
    public override RecipeHostFactory? Recipes => RecipesHost<RecipeHostFactory>();

    public RecipesUpgrades? Upgrades => Modules.Recipes.InstanceReadonly.upgrades[FactoryData];
    public int Level => Upgrades?.Level ?? 1;

    public bool CanUpgrade => Modules.Recipes.InstanceReadonly.CanUpgrade(FactoryData, out _, out var cost) && Inventory.InstanceReadonly.Enough(cost!);

    /// <summary>The recipe to which the game is leading the player, or null. When the factory's panel opens, it selects the recipe and resets this.</summary>
    public RecipeData? RecipeToSelect { get; set; }

    FactoryRecipesData FactoryData => (FactoryRecipesData)((ProductionBuildingData)Data).recipes!;

    /// <summary>Returns the effect of all steps that the player has bought of an upgrade, in percent or units, and the number of these steps.</summary>
    public int GetUpgradeValue(FileId upgrade, out int steps)
    {
        steps = Modules.Recipes.InstanceReadonly.GetUpgradeSteps(FactoryData, upgrade);
        int effectPerStep = FactoryData.upgrades?[upgrade]?.step ?? 0;
        return steps * effectPerStep;
    }

    /// <summary>Shows whether the factory is working, and what is on its shelf. Called again when the running recipe has finished.</summary>
    public override void UpdateRecipes()
    {
        if (Recipes is not { } host)
            return;
        bool isWorking = host.FinishTime.IsActive;
        UpdateAgainAt(host.FinishTime);
        if (isWorking)
            SetWorkingAnimation();
        else
            SetDoneAnimation();
        (View.Alive() as PlayerEntityView)?.SetOffScreenAnimEnabled(isWorking);
        string? firstProduct = host.Finished ? host.RecipeFromSlot(0)!.rewards[0].GetIcon() : null;
        Sign.Show(firstProduct, Data.height + .2f);
        UpdateIdleEffect();
    }

    public override void SetLockedState(bool isLocked)
    {
        base.SetLockedState(isLocked);
        UpdateIdleEffect();
    }

    protected override void OnTapBuilt() => ScreenController.Screen<FactoryScreen>().Show(this).Forget();

    void SetWorkingAnimation() => PlayAnimatorAnim("working");

    /// <summary>Plays the animation of a factory that isn't working, whether its shelf has products or not.</summary>
    void SetDoneAnimation() => PlayAnimatorAnim("done");
}
