using Corvane.Gui;
using Corvane.Story;

namespace Corvane.Farm;

// Shows the crop: its growth, and the animations of sowing and harvesting. "Progress" in the names means the growing crop.
public sealed partial class FarmEntityBehaviour : IHandTarget
{
    /// <summary>The height from which the icon of a crop falls when it is sown, and the size of the icon, in UI units.</summary>
    const float SowHeight = 85, SowSize = 78;

    readonly Growth _growth;

    /// <summary>The parent of the crop's model. Belongs to the model of the soil, and is replaced together with it.</summary>
    SceneObject? _itemView;

    /// <summary>The crop that is shown, or null. It has a model that grows or, if the recipe has no models, an icon that gets more visible.</summary>
    RecipeData? _progressRecipe;
    PrefabProgressBehaviour? _progressView;
    Image? _sowView;

    public FarmEntityBehaviour() => _growth = new(() => Recipes, UpdateProgress);

    public override void UpdateRecipes()
    {
        SetRecipeState(Recipes?.RecipeFromSlot(0), slot: 0, force: true);
        _growth.Start();
    }

    /// <summary>Shows a crop that has been sown, or an empty field.</summary>
    /// <param name="slot">Ignored, because a field has only one slot.</param>
    /// <param name="force">Whether to show the state immediately. Otherwise the sowing or the harvest is animated.</param>
    public override void SetRecipeState(RecipeData? recipe, int slot, bool force = false)
    {
        if (recipe == null)
        {
            DestroyProgress(isHarvested: !force);
            return;
        }
        CreateProgress(recipe);
        if (force)
            return;
        PlaySowAnimation(recipe.rewards[0].GetIcon());
        PopUp(.5f);
    }

    /// <summary>Plays the animation of sowing wheat, unless the field has a crop. Called when the hand of a tutorial passes over the field.</summary>
    public void OverHand()
    {
        if (Recipes is null or { IsEmpty: true })
            PlaySowAnimation(GlobalConfigs.Instance.items.wheat!.icon.guid);
    }

    protected override void OnDespawn()
    {
        _growth.Stop();
        base.OnDespawn();
    }

    protected override void OnReplaceView()
    {
        _itemView = View!.Model.AddChild(new SceneObject("item"));
        // Shows the crop again, which was destroyed together with the old soil.
        if (_progressRecipe != null)
            UpdateRecipes();
    }

    /// <summary>Shows a crop, unless it is already there.</summary>
    void CreateProgress(RecipeData recipe)
    {
        if (_progressRecipe != recipe || _progressView is { IsDestroyed: true })
        {
            DestroyProgress();
            _progressRecipe = recipe;
            if (recipe.progressView is { guid: { Length: > 0 } plant })
                _progressView = _itemView!.AddChild(new PrefabProgressBehaviour(plant + "1", plant + "2", plant + "3"));
            else
                _sowView = ui.AddUI(Icons.Image(recipe.rewards[0].GetIcon(), SowSize), height: .4f);
        }
        UpdateProgress();
    }

    void UpdateProgress()
    {
        _progressView?.SetProgress(_growth.Progress);
        _sowView?.Color = Color.White.Fade(.5f + .5f * _growth.Progress);
    }

    /// <param name="isHarvested">Whether the harvest is animated. Otherwise the crop disappears at once.</param>
    void DestroyProgress(bool isHarvested = false)
    {
        if (Utils.Take(ref _progressRecipe) == null)
            return;
        Utils.Take(ref _sowView).DestroyObject();
        var model = Utils.Take(ref _progressView).Alive();
        if (isHarvested)
            model?.Harvest(this);
        else
            model.DestroyObject();
        View.Alive()?.UpdateState();
    }

    /// <summary>Animates the crop growing out of the soil.</summary>
    void PopUp(float duration)
    {
        if (_itemView.Alive() is not { } parent)
            return;
        parent.Scale = new(.01f);
        parent.ScaleTo(1, duration, Ease.OutBack).OnEnd(_ => View.Alive()?.UpdateState());
    }

    /// <summary>Lets an icon fall onto the field and fade out there.</summary>
    void PlaySowAnimation(string icon)
    {
        var seed = ui.AddUI(Icons.Image(icon, SowSize), height: 0);
        seed.Animate(1, 0, .8f, left => SowProgress(seed, left), Ease.InQuad).OnEnd(_ => seed.DestroyObject());
    }

    /// <param name="left">The share of the fall that is left, from 1 to 0.</param>
    static void SowProgress(Image seed, float left)
    {
        seed.Rect.Position = new(0, SowHeight * left);
        seed.Object.Scale = new(.3f + .7f * left);
        seed.Color = Color.White.Fade(MathF.Min(1, left + .5f));
    }
}
