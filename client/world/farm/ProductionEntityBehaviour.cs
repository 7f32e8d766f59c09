using Corvane.Modules;

namespace Corvane;

/// <summary>A building that works on recipes: its look follows their host in the profile.</summary>
public abstract class ProductionEntityBehaviour : PlayerEntityBehaviour, ICollectionChangedHandler
{
    /// <summary>Set while something is being made.</summary>
    VornSchedule? _clock;

    public RecipeHost? Host => Recipes.InstanceReadonly.buildings[SceneId];

    /// <summary>Shows what the host holds now. Also called every second while something is being made.</summary>
    public abstract void UpdateRecipes();

    protected override void OnSpawn()
    {
        var buildings = Recipes.InstanceReadonly.buildings;
        buildings.AddListener(SceneId, this);
        Own(() => buildings.RemoveListener(SceneId, this));
        Own(() => Tick(false));
        OnCollectionChanged();
    }

    public void OnCollectionChanged()
    {
        UpdateRecipes();
        Tick(Host is { FinishTime: { IsNull: false, Passed: false } });
    }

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
