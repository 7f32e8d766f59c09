using Corvane.Gui;

namespace Corvane;

/// <summary>A field. What grows on it passes through three stages.</summary>
public sealed class FarmEntityBehaviour : ProductionEntityBehaviour
{
    const int Ripe = 3;

    (string? Crop, int Stage) _shown;

    public RecipeHostFarm? Recipes => (RecipeHostFarm?)Host;

    public override void UpdateRecipes()
    {
        var crop = Recipes is { IsEmpty: false } host ? host.RecipeFromSlot(0)?.progressView.guid : null;
        var state = (crop, crop == null ? 0 : GetStage(Recipes!));
        if (state == _shown)
            return;
        _shown = state;
        Show(state.crop == null ? Data.view.guid : $"{state.crop}{state.Item2}").Forget();
    }

    protected override void OnTapBuilt()
    {
        if (Recipes is { IsEmpty: false, Finished: false })
            ShowProgress();
        else
            ScreenController.Screen<FarmScreen>().Show(this).Forget();
    }

    static int GetStage(RecipeHostSingle host) =>
        host.Finished ? Ripe : 1 + (int)Math.Clamp((GameTime.time - host.Start) / host.Duration * (Ripe - 1), 0, Ripe - 2);

    async Task Show(string view)
    {
        bool isFirst = View == null;
        await ReplaceView(view);
        if (!isFirst && View.Alive() is { } shown)
            shown.Object.PunchScale(new Vector3(0, .16f, 0), .35f, swings: 2);
    }
}
