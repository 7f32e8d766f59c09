using Corvane.Gui;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Farm;

// Shows the crop: its growth, and the animations of sowing and harvesting. "Progress" in the names is the model that grows. A crop without models is shown
// as an icon instead, which gets more visible as it grows.
public sealed partial class FarmEntityBehaviour : IHandTarget
{
    /// <summary>The height from which the icon of a crop falls when it is sown, and the size of the icon, in UI units.</summary>
    const float SowHeight = 85, SowSize = 78;

    readonly Growth _growth;

    /// <summary>The parent of the crop's model. Belongs to the model of the soil, and is replaced together with it.</summary>
    SceneObject? _itemView;

    /// <summary>The crop that is shown, or null. It has either a model or an icon.</summary>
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

    /// <summary>Shows the model or the icon of a crop. Keeps the current one if it belongs to the same crop.</summary>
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

    void UpdateProgress()
    {
        _progressView?.SetProgress(_growth.Progress);
        _sowView?.Color = Color.White.Fade(.5f + .5f * _growth.Progress);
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
        // The animation destroys the model itself when it ends.
        _progressView = null;
        Puff.Straw(Object, Object.WorldPosition + new Vector3(0, .3f, 0), new(Data.sizeX * .8f, .3f, Data.sizeY * .8f), 26);
        crop.Animate(1, 0, .26f, height => crop.Object.Scale = new(1, height, 1), Ease.InBack).OnEnd(_ =>
        {
            // Updates the clickable area, which now covers only the empty soil.
            View.Alive()?.UpdateState();
            crop.DestroyObject();
        });
    }

    /// <summary>Animates the crop growing out of the soil.</summary>
    void PopUp(float duration)
    {
        if (_itemView.Alive() is not { } crop)
            return;
        crop.Scale = new(.01f);
        crop.ScaleTo(1, duration, Ease.OutBack).OnEnd(_ => View.Alive()?.UpdateState());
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
