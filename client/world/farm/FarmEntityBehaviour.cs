/*
 * Shows a field's crop with a separate view for each stage. UpdateRecipes records the crop, shows
 * its current stage and lets _growth follow it, with ShowStage as the callback; a sowing comes
 * through SetRecipeState without force. These paths end in Show, which picks the view from _shown.
 */
using Corvane.Gui;

namespace Corvane;

/// <summary>A field. What grows on it passes through three stages.</summary>
public sealed class FarmEntityBehaviour : ProductionEntityBehaviour
{
    const int Ripe = 3;

    readonly Growth _growth;
    (string? Crop, int Stage) _shown;

    public FarmEntityBehaviour() => _growth = new(() => Recipes, ShowStage);

    public RecipeHostFarm? Recipes => (RecipeHostFarm?)Host;

    public override void UpdateRecipes()
    {
        SetRecipeState(Recipes is { IsEmpty: false } host ? host.RecipeFromSlot(0) : null, slot: 0, force: true);
        _growth.Follow();
    }

    /// <summary>Not forced, it is being sown: seedlings pop out of the ground.</summary>
    public override void SetRecipeState(RecipeData? recipe, int slot, bool force = false)
    {
        // Set before Show, which reads the crop. Without a recipe it becomes null, and the field's
        // own view returns.
        _shown = (recipe?.progressView.guid, _shown.Stage);
        Show(force ? _growth.GetStage(Ripe) : 1, popsUp: !force).Forget();
    }

    protected override void OnSingleSpeedup() => View.Alive()?.FadeIn();

    protected override void OnDespawn()
    {
        _growth.Stop();
        base.OnDespawn();
    }

    protected override void OnTapBuilt()
    {
        if (Recipes is { IsEmpty: false, Finished: false })
            ShowProgress();
        else
            ScreenController.Screen<FarmScreen>().Show(this).Forget();
    }

    void ShowStage() => Show(_growth.GetStage(Ripe), popsUp: true).Forget();

    async Task Show(int stage, bool popsUp)
    {
        _shown.Stage = stage;
        // Stage 2 of a crop with the guid "wheat" gives "wheat2".
        string view = _shown.Crop is { Length: > 0 } crop ? $"{crop}{stage}" : Data.view.guid;
        // A view that is already current ends it here, so repeated updates neither reload it nor
        // make it bounce.
        if (IsCurrentView(view) || !await ReplaceView(view) || !popsUp)
            return;
        View.Alive()?.Object.PunchScale(new Vector3(0, .16f, 0), .35f, swings: 2);
    }
}
