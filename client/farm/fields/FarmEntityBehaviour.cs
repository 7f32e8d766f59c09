using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.World;
using Corvane.Kit;
using Corvane.Network;
using Corvane.Story;

namespace Corvane.Farm;

/// <summary>A field. What grows on it passes through three stages.</summary>
public sealed class FarmEntityBehaviour : ProductionEntityBehaviour, IHandTarget
{
    const int Ripe = 3;

    /// <summary>From where a crop falls that is being sown, and how large it is there. In units of the UI.</summary>
    const float SowHeight = 85, SowSize = 78;

    readonly Growth _growth;
    (string? Crop, int Stage) _shown;
    SpeedupTooltip? _tooltip;
    SpeedupProgressTooltip? _progressTooltip;

    public FarmEntityBehaviour() => _growth = new(() => Recipes, ShowStage);

    public override RecipeHostFarm? Recipes => RecipesHost<RecipeHostFarm>();

    /// <summary>There is something to do here, at least with what lets crops grow faster.</summary>
    public bool CanShowScreen => Recipes is { } host && (host.CanStart || host.Finished || ItemsMap.Instance.IsAvailable(host.data.speedupCost));

    public void ShowScreen()
    {
        if (CanShowScreen)
            ScreenController.Screen<FarmScreen>().Show(this).Forget();
        else
            ShowTooltip();
    }

    /// <summary>Over a crop that grows: how long it still takes. While the fields' screen is open it stays.</summary>
    public void ShowTooltip()
    {
        if (_tooltip.Alive() == null)
            _tooltip = ShowProgress(autoHide: !ScreenController.Instance.HasInStack<FarmScreen>());
    }

    /// <summary>Shows how wheat is sown.</summary>
    public void OverHand()
    {
        if (Recipes is not { IsEmpty: false })
            PlaySowAnimation(GlobalConfigs.Instance.items.wheat!.icon.guid);
    }

    public void CloseTooltips()
    {
        _tooltip.Alive()?.Close();
        _progressTooltip.DestroyObject();
        _tooltip = null;
    }

    public override void UpdateRecipes()
    {
        SetRecipeState(Recipes is { IsEmpty: false } host ? host.RecipeFromSlot(0) : null, slot: 0, force: true);
        _growth.Follow();
    }

    /// <summary>Not forced, it is being sown: seedlings pop out of the ground.</summary>
    public override void SetRecipeState(RecipeData? recipe, int slot, bool force = false)
    {
        _shown = (recipe?.progressView.guid, _shown.Stage);
        Show(force ? _growth.GetStage(Ripe) : 1, popsUp: !force).Forget();
        if (!force && recipe != null)
            PlaySowAnimation(recipe.rewards[0].GetIcon());
    }

    protected override void OnSingleSpeedup()
    {
        if (Recipes is { IsEmpty: false, Finished: false } growing)
            if (_progressTooltip.Alive() is { } shown)
                shown.AddSpeedup();
            else
                _progressTooltip = SpeedupProgressTooltip.Show(this, growing, growing.data.speedupDuration);
        else
            View.Alive()?.FadeIn();
    }

    /// <summary>Who pays for one crop may want the next, too.</summary>
    protected override async Task<bool> SpeedupFromTooltip()
    {
        if (!await base.SpeedupFromTooltip())
            return false;
        var next = GameScenePlayerMap.Get(Scene)!.PlayerEntities.OfType<FarmEntityBehaviour>()
            .Where(field => field != this && field.Recipes is { FinishTime.IsActive: true })
            .MinBy(field => Vector3.DistanceSquared(field.Object.Position, Object.Position));
        var screen = ScreenController.Instance.GetTopScreen<FarmScreen>();
        if (next == null)
            screen?.UpdateState(refresh: true);
        else if (screen != null)
            screen.ChangeEntity(next);
        else
            next.ShowScreen();
        return true;
    }

    protected override void OnDespawn()
    {
        _growth.Stop();
        base.OnDespawn();
    }

    protected override void OnReplaceView()
    {
        if (_shown is { Crop.Length: > 0, Stage: var stage })
            Foliage.DressCrop(View!, ripe: stage == Ripe);
    }

    protected override void OnTapBuilt() => ShowScreen();

    void PlaySowAnimation(string icon)
    {
        var good = ui.AddUI(Icons.Image(icon, SowSize), height: 0);
        good.Animate(1, 0, .3f, left =>
        {
            good.Rect.Position = new(0, SowHeight * left);
            good.Object.Scale = new(.3f + .7f * left);
            good.Color = Color.White.Fade(MathF.Min(1, .2f + 2 * left));
        }, Ease.InQuad).OnEnd(_ => good.DestroyObject());
    }

    void ShowStage() => Show(_growth.GetStage(Ripe), popsUp: true).Forget();

    async Task Show(int stage, bool popsUp)
    {
        _shown.Stage = stage;
        string view = _shown.Crop is { Length: > 0 } crop ? $"{crop}{stage}" : Data.view.guid;
        if (IsCurrentView(view) || !await ReplaceView(view) || !popsUp)
            return;
        if (View.Alive() is not { } grown)
            return;
        var scale = grown.Object.Scale;
        grown.Animate(stage == Ripe ? .8f : .35f, 1, .4f, height => grown.Object.Scale = scale with { Y = scale.Y * height }, Ease.OutBack);
    }
}
