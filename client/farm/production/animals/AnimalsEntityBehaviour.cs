using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>A pen with animals. A sign above it shows a product that is ready.</summary>
public sealed class AnimalsEntityBehaviour : ProductionEntityBehaviour
{
    /// <summary>The animals, or null until the pen is built.</summary>
    AnimalSlotManager? _slots;

    /// <summary>The view that contains all animals. Effects on the pen, such as the darkening on closed land, are also applied to it.</summary>
    EntityView? _herd;

    public override RecipeHostAnimals? Recipes => RecipesHost<RecipeHostAnimals>();

    public IReadOnlyList<AnimalSlotView> Slots => _slots?.Slots ?? [];

    /// <summary>The kind of this pen. Sizes and distances that aren't listed are the same as in a cowshed.</summary>
    public PenKind Kind => Data.name switch
    {
        "chickenCoop" => new(["hen", "henBrown"], Size: .75f, CreateSlot: animals => new ChickenSlotView(animals)),
        "pigFarm" => new(["pig"], CreateSlot: animals => new PigSlotView(animals)),
        "lamaFarm" => new(["lama"]),
        "apiary" => new(["bee"], Size: 1, Depth: 1.27f, Gap: 0),
        // The cowshed. A new kind of pen also contains cows until it is added here.
        _ => new(["cow"]),
    };

    public override void UpdateRecipes()
    {
        if (Recipes is not { } host)
            return;
        if (_slots == null)
        {
            _slots = new(Kind);
            _herd = Object.AddChild(new EntityView(_slots.Object));
            _herd.underVignette = Expansion?.Locked == true;
        }
        _slots.SetRecipeHost(host).Forget();
        UpdateAgainAt(host.FinishTime);
        Sign.Show(host.Finished ? host.AllReadyItems.First().GetIcon() : null, Data.height + .2f);
        UpdateIdleEffect();
    }

    public override void SetRecipeState(RecipeData? recipe, int slot, bool force = false) => _slots?.Slots.At(slot)?.SetRecipeState(recipe);

    public override void SetLockedState(bool isLocked)
    {
        base.SetLockedState(isLocked);
        _herd?.underVignette = isLocked;
        UpdateIdleEffect();
    }

    public override void SetEditing(bool value)
    {
        base.SetEditing(value);
        _herd?.SetEditing(value);
    }

    public override void SetCanPlace(bool fits)
    {
        base.SetCanPlace(fits);
        _herd?.SetCanPlace(fits);
    }

    /// <summary>Outlines the pen and its animals with a common line. Otherwise the outline of the fence would cross the animals.</summary>
    protected override void ShowOutline(float width)
    {
        base.ShowOutline(width);
        _herd?.Outline(Color.White, width);
    }

    protected override void OnTapBuilt()
    {
        _herd?.PlayClickAnim().Forget();
        ScreenController.Screen<AnimalsScreen>().Show(this).Forget();
    }
}
