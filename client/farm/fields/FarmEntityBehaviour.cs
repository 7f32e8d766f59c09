using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.World;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>A field, and the crop on it. A click opens the panel for sowing and harvesting.</summary>
public sealed class FarmEntityBehaviour : ProductionEntityBehaviour, IHandTarget
{
    /// <summary>The height from which the icon of a crop falls when it is sown, and the size of the icon, in UI units.</summary>
    const float SowHeight = 85, SowSize = 78;

    /// <summary>The suffixes in the names of the soil models. Neighbouring fields usually have different models.</summary>
    static readonly string[] variations = ["", "2", "3", "4", "5"];

    readonly Growth _growth;

    /// <summary>The parent of the crop's model.</summary>
    SceneObject? _itemView;

    RecipeData? _progressRecipe;
    PrefabProgressBehaviour? _progressView;

    /// <summary>The icon of the crop. Only shown if the crop has no models.</summary>
    Image? _sowView;

    SpeedupTooltip? _tooltip;
    SpeedupProgressTooltip? _progressTooltip;

    public FarmEntityBehaviour() => _growth = new(() => Recipes, UpdateProgress);

    public override RecipeHostFarm? Recipes => RecipesHost<RecipeHostFarm>();

    /// <summary>The model of the soil. It depends on the field's id, so that neighbours usually differ and a field always looks the same.</summary>
    protected override string MainView => Data.view.guid + variations[(int)SceneId % variations.Length];

    /// <summary>Whether the player can do anything in the field's panel: sow, harvest, or speed up the growing crop.</summary>
    public bool CanShowScreen => Recipes is { } host && (host.CanStart || host.Finished || ItemsMap.Instance.IsAvailable(host.data.speedupCost));

    public void ShowScreen()
    {
        if (CanShowScreen)
            ScreenController.Screen<FarmScreen>().Show(this).Forget();
        else
            ShowTooltip();
    }

    /// <summary>Shows how long the crop still grows. If the panel for fields is open, the tooltip stays until the panel closes it.</summary>
    public void ShowTooltip()
    {
        if (_tooltip.Alive() == null)
            _tooltip = ShowSpeedupTooltip(autoHide: !ScreenController.Instance.HasInStack<FarmScreen>());
    }

    /// <summary>Plays the animation of sowing wheat if the field is empty. Called when the hand of a tutorial passes over the field.</summary>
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
        _growth.Start();
    }

    /// <summary>Shows a crop that has been sown, or an empty field.</summary>
    /// <param name="slot">Ignored, because a field has only one slot.</param>
    /// <param name="force">Whether to show the state immediately. Otherwise the sowing or the harvest is animated.</param>
    public override void SetRecipeState(RecipeData? recipe, int slot, bool force = false)
    {
        if (recipe == null)
        {
            if (!force)
                Mow();
            DestroyProgress();
            return;
        }
        CreateProgress(recipe);
        if (force)
            return;
        PlaySowAnimation(recipe.rewards[0].GetIcon());
        PopUp(.5f);
    }

    protected override void OnSingleSpeedup()
    {
        if (Recipes is { IsEmpty: false, Finished: false } growing)
            if (_progressTooltip.Alive() is { } shown)
                shown.AddSpeedup();
            else
                _progressTooltip = SpeedupProgressTooltip.Show(this, growing, growing.data.speedupDuration);
        else
            PopUp(.2f);
    }

    /// <summary>Lets the player pay diamonds to finish the crop. Then selects the nearest growing field, which the player may want to finish, too.</summary>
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

    /// <summary>Shows the right soil model, which depends on the field's id. The field had no id while the player was placing it.</summary>
    protected override void OnSetup()
    {
        ReplaceView(MainView).Forget();
        base.OnSetup();
    }

    protected override void OnReplaceView()
    {
        _itemView = View!.Model.AddChild(new SceneObject("item"));
        // Shows the crop again, which was destroyed together with the old soil.
        if (_progressRecipe != null)
            UpdateRecipes();
    }

    protected override void OnTapBuilt() => ShowScreen();

    /// <summary>Shows the model of a crop, or its icon if it has no model. Keeps the current one if it belongs to the same crop.</summary>
    void CreateProgress(RecipeData recipe)
    {
        if (_progressRecipe != recipe || _progressView is { IsDestroyed: true })
        {
            DestroyProgress();
            _progressRecipe = recipe;
            if (recipe.progressView is { guid: { Length: > 0 } crop })
                _progressView = _itemView!.AddChild(new PrefabProgressBehaviour(crop + "1", crop + "2", crop + "3"));
            else
                _sowView = ui.AddUI(Icons.Image(recipe.rewards[0].GetIcon(), SowSize), height: .4f);
        }
        UpdateProgress();
    }

    void DestroyProgress()
    {
        if (_progressRecipe == null)
            return;
        _progressView.DestroyObject();
        _sowView.DestroyObject();
        (_progressView, _sowView, _progressRecipe) = (null, null, null);
        View.Alive()?.UpdateState();
    }

    /// <summary>Plays the harvest: the crop sinks into the soil, and bits of straw fly up.</summary>
    void Mow()
    {
        if (_progressView.Alive() is not { } crop)
            return;
        _progressView = null;
        Puff.Straw(Object, Object.WorldPosition + new Vector3(0, .3f, 0), new(Data.sizeX * .8f, .3f, Data.sizeY * .8f), 26);
        crop.Animate(1, 0, .26f, height => crop.Object.Scale = new(1, height, 1), Ease.InBack).OnEnd(_ =>
        {
            // Updates the clickable area, which now covers only the empty soil.
            View.Alive()?.UpdateState();
            crop.DestroyObject();
        });
    }

    void UpdateProgress()
    {
        _progressView?.SetProgress(_growth.Progress);
        _sowView?.Color = Color.White.Fade(.5f + .5f * _growth.Progress);
    }

    /// <summary>Animates the crop growing out of the soil.</summary>
    void PopUp(float duration)
    {
        if (_itemView.Alive() is not { } crop)
            return;
        crop.Scale = new(.01f);
        crop.ScaleTo(1, duration, Ease.OutBack).OnEnd(_ => View.Alive()?.UpdateState());
    }

    void PlaySowAnimation(string icon)
    {
        var seed = ui.AddUI(Icons.Image(icon, SowSize), height: 0);
        seed.Animate(1, 0, .8f, left => SowProgress(seed, left), Ease.InQuad).OnEnd(_ => seed.DestroyObject());
    }

    /// <summary>Sets the state of the animation in which an icon falls onto the field.</summary>
    static void SowProgress(Image seed, float left)
    {
        seed.Rect.Position = new(0, SowHeight * left);
        seed.Object.Scale = new(.3f + .7f * left);
        seed.Color = Color.White.Fade(MathF.Min(1, left + .5f));
    }
}
