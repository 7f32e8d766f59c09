using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>A pen with animals. A sign above it shows a product that is ready.</summary>
public sealed class AnimalsEntityBehaviour : ProductionEntityBehaviour
{
    AnimalSlotManager? _slots;

    /// <summary>The view of all animals. Effects on the pen, such as the darkening on closed land, are also applied to it.</summary>
    EntityView? _herd;

    public override RecipeHostAnimals? Recipes => RecipesHost<RecipeHostAnimals>();

    public IReadOnlyList<AnimalSlotView> Slots => _slots?.Slots ?? [];

    /// <summary>The names of the animals' models in this kind of pen.</summary>
    public string[] Animals => Data.name switch
    {
        "chickenCoop" => ["hen", "henBrown"],
        "pigFarm" => ["pig"],
        "lamaFarm" => ["lama"],
        "apiary" => ["bee"],
        _ => ["cow"],
    };

    /// <summary>The position and the scale of the bowls in this kind of pen. The fence must not hide them.</summary>
    AnimalSlotManager.Row Row => Data.name switch
    {
        "chickenCoop" => new(.8f, .75f),
        "apiary" => new(1.27f, 1, Gap: 0),
        _ => new(.8f, .65f),
    };

    /// <summary>Creates a motionless animal for a picture of this pen, which the player may not have yet.</summary>
    public Task<SceneObject> CreateSample()
    {
        var stalls = (AnimalsRecipesData)((ProductionBuildingData)Data).recipes!;
        return AnimalSlotManager.CreateSample(Animals, Row, Math.Max(0, stalls.MaxSlotCount - 2));
    }

    public override void UpdateRecipes()
    {
        if (Recipes is not { } host)
            return;
        if (_slots == null)
        {
            _slots = new(CreateSlot, Row);
            _herd = Object.AddChild(new EntityView(_slots.Object));
            _herd.underVignette = Expansion?.Locked == true;
        }
        _slots.SetRecipeHost(host).Forget();
        UpdateAgainAt(host.FinishTime);
        Sign.Show(host.Finished ? host.AllReadyItems.First().GetIcon() : null, Data.height + .2f);
        UpdateDoneEffect();
    }

    public override void SetRecipeState(RecipeData? recipe, int slot, bool force = false) => _slots?.Slots.At(slot)?.SetRecipeState(recipe);

    public override void SetLockedState(bool isLocked)
    {
        base.SetLockedState(isLocked);
        _herd?.underVignette = isLocked;
        UpdateDoneEffect();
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

    AnimalSlotView CreateSlot() => Data.name switch
    {
        "chickenCoop" => new ChickenSlotView(Animals),
        "pigFarm" => new PigSlotView(Animals),
        _ => new(Animals),
    };

    protected override void OnTapBuilt()
    {
        _herd?.PlayClickAnim().Forget();
        ScreenController.Screen<AnimalsScreen>().Show(this).Forget();
    }
}
