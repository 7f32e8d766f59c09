using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Modules;

namespace Corvane.Farm;

/// <summary>A factory. It works as long as there is something to make, and a sign over its roof shows the next good on its shelf.</summary>
public sealed class FactoryEntityBehaviour : ProductionEntityBehaviour
{
    Timer? _timer;

    public override RecipeHostFactory? Recipes => RecipesHost<RecipeHostFactory>();

    public RecipesUpgrades? Upgrades => Modules.Recipes.InstanceReadonly.upgrades[FactoryData];

    /// <summary>What the player is being led here for. The screen that opens next begins with it.</summary>
    public RecipeData? Sought { get; set; }

    public int Level => Upgrades?.Level ?? 1;

    /// <summary>The next step is allowed, and the player can pay for it.</summary>
    public bool CanUpgrade => Modules.Recipes.InstanceReadonly.CanUpgrade(FactoryData, out _, out var cost) && Inventory.InstanceReadonly.Enough(cost ?? []);

    /// <summary>What an upgrade has brought so far.</summary>
    /// <param name="upgrade">Its id.</param>
    /// <param name="steps">How many of its steps the factory has taken.</param>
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
        _timer?.Stop();
        if (host.FinishTime.IsActive)
        {
            _timer = Timer.SetTimeout(UpdateRecipes, host.FinishTime);
            SetWorkingAnimation();
        }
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

    protected override void OnDespawn()
    {
        _timer?.Stop();
        base.OnDespawn();
    }

    protected override void OnTapBuilt() => ScreenController.Screen<FactoryScreen>().Show(this).Forget();

    void SetWorkingAnimation() => PlayAnimatorAnim("working");

    void SetDoneAnimation() => PlayAnimatorAnim("done");
}
