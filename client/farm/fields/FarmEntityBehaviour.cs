using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.World;
using Corvane.Kit;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>A field, and the crop on it.</summary>
public sealed class FarmEntityBehaviour : ProductionEntityBehaviour, IHandTarget
{
    /// <summary>From where a crop falls that is being sown, and how large it is there. In units of the UI.</summary>
    const float SowHeight = 85, SowSize = 78;

    /// <summary>The looks of the soil, by what their models are called beside the first one.</summary>
    static readonly string[] variations = ["", "2", "3", "4", "5"];

    readonly Growth _growth;

    /// <summary>What stands on the soil.</summary>
    SceneObject? _itemView;

    RecipeData? _progressRecipe;
    PrefabProgressBehaviour? _progressView;

    /// <summary>Stands for a crop that has no models.</summary>
    Image? _sowView;

    SpeedupTooltip? _tooltip;
    SpeedupProgressTooltip? _progressTooltip;

    public FarmEntityBehaviour() => _growth = new(() => Recipes, UpdateProgress);

    public override RecipeHostFarm? Recipes => RecipesHost<RecipeHostFarm>();

    /// <summary>It goes by the number of the field, so that neighbours differ and each stays as it is.</summary>
    protected override string MainView => Data.view.guid + variations[(int)SceneId % variations.Length];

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
            _tooltip = ShowSpeedupTooltip(autoHide: !ScreenController.Instance.HasInStack<FarmScreen>());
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

    /// <summary>Not forced, it is being sown: seedlings come out of the ground.</summary>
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

    /// <summary>In the player's hand it had no number yet.</summary>
    protected override void OnSetup()
    {
        ReplaceView(MainView).Forget();
        base.OnSetup();
    }

    protected override void OnReplaceView()
    {
        _itemView = View!.Model.AddChild(new SceneObject("item"));
        // What stood on the old soil went with it.
        if (_progressRecipe != null)
            UpdateRecipes();
    }

    protected override void OnTapBuilt() => ShowScreen();

    /// <summary>The same crop goes on growing where it stands.</summary>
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

    /// <summary>What stands on the soil sinks under the sickle, and bits of it fly up.</summary>
    void Mow()
    {
        if (_progressView.Alive() is not { } crop)
            return;
        _progressView = null;
        Puff.Straw(Object, Object.WorldPosition + new Vector3(0, .3f, 0), new(Data.sizeX * .8f, .3f, Data.sizeY * .8f), 26);
        crop.Animate(1, 0, .26f, height => crop.Object.Scale = new(1, height, 1), Ease.InBack).OnEnd(_ =>
        {
            // The field takes clicks only as high as what stands on it.
            View.Alive()?.UpdateState();
            crop.DestroyObject();
        });
    }

    void UpdateProgress()
    {
        _progressView?.SetProgress(_growth.Progress);
        _sowView?.Color = Color.White.Fade(.5f + .5f * _growth.Progress);
    }

    /// <param name="duration">Seconds in which the crop comes out of the soil.</param>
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

    /// <param name="seed">Falls to the ground.</param>
    /// <param name="left">How much of its way is left, from 1 to 0.</param>
    static void SowProgress(Image seed, float left)
    {
        seed.Rect.Position = new(0, SowHeight * left);
        seed.Object.Scale = new(.3f + .7f * left);
        seed.Color = Color.White.Fade(MathF.Min(1, left + .5f));
    }
}
