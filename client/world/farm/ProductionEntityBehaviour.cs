using Corvane.Gui;
using Corvane.Modules;

namespace Corvane;

/// <summary>A building that works on recipes: its look follows their host in the profile.</summary>
public abstract class ProductionEntityBehaviour : BuildingEntityBehaviour
{
    /// <summary>Set while something is being made.</summary>
    VornSchedule? _clock;

    public RecipeHost? Host => IsBuilt ? Recipes.InstanceReadonly.buildings[SceneId] : null;

    /// <summary>Shows what the host holds now. Also called every second while something is being made.</summary>
    public abstract void UpdateRecipes();

    protected override void OnBuilt()
    {
        var buildings = Recipes.InstanceReadonly.buildings;
        buildings.AddListener(SceneId, this);
        Own(() => buildings.RemoveListener(SceneId, this));
        Own(() => Tick(false));
        OnCollectionChanged();
    }

    public override void OnCollectionChanged()
    {
        base.OnCollectionChanged();
        if (!IsBuilt)
            return;
        UpdateRecipes();
        Tick(Host is { FinishTime: { IsNull: false, Passed: false } });
    }

    /// <summary>How long the next product still takes.</summary>
    protected void ShowProgress()
    {
        if (FindRunning() is not { } recipe)
            return;
        SpeedupTooltip.Show(this, Data.height, recipe.rewards[0].GetIcon(), recipe.rewards[0].item!.caption,
            () => FindRunning() == null ? null : (Host!.FinishTime, Host is RecipeHostSingle single ? single.Duration : recipe.duration),
            // Only what grows alone can be ended alone.
            Host is RecipeHostSingle ? cash => new Recipes.SpeedupRecipe { building = SceneId, cash = cash } : null);
    }

    RecipeData? FindRunning() => Host switch
    {
        RecipeHostAnimals pen => pen.ActiveSlots.Where(slot => !pen.IsFinishedSlot(slot)).Select(slot => pen.data[slot.recipe]).FirstOrDefault(),
        { IsEmpty: false, Finished: false } host => host.RecipeFromSlot(0),
        _ => null,
    };

    /// <summary>Only what grows looks at the clock.</summary>
    void Tick(bool on)
    {
        if (on == (_clock != null))
            return;
        _clock?.TimestampChange -= OnCollectionChanged;
        _clock = on ? VornSchedule.Instance : null;
        _clock?.TimestampChange += OnCollectionChanged;
    }
}
