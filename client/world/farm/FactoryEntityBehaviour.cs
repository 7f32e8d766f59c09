/*
 * Keeps the pin over the factory in step with its first slot. UpdateRecipes compares that slot's
 * icon with _shown and rebuilds the pin only when it differs; a tap opens FactoryScreen.
 */
using Corvane.Gui;
using Corvane.Kit;

namespace Corvane;

/// <summary>A factory. A sign over its roof shows the next good on its shelf.</summary>
public sealed class FactoryEntityBehaviour : ProductionEntityBehaviour
{
    Pin? _pin;
    /// <summary>
    /// The icon on the current pin. Null goes with no pin, so both fields must change together.
    /// </summary>
    string? _shown;

    public RecipeHostFactory? Recipes => (RecipeHostFactory?)Host;

    public override void UpdateRecipes()
    {
        string? ready = Recipes!.Finished ? Recipes.RecipeFromSlot(0)!.rewards[0].GetIcon() : null;
        if (ready == _shown)
            return;
        _shown = ready;
        _pin?.Object.Parent?.Destroy();
        _pin = null;
        if (ready == null)
            return;
        _pin = new Pin(ready) { Clicked = Tap };
        WorldUIHolder.Add(this, Data.height + .2f, _pin);
        _pin.Bob();
    }

    protected override void OnTapBuilt() => ScreenController.Screen<FactoryScreen>().Show(this).Forget();
}
