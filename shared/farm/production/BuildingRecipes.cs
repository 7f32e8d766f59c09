using Corvane.Modules;

namespace Corvane;

/// <summary>The production of each building that has recipes. An entry is created when it is first read.</summary>
public sealed class BuildingRecipes : SceneIdCollection<RecipeHost>
{
    public override RecipeHost? this[SceneId key, bool readOnly = true]
    {
        get
        {
            var host = base[key, readOnly];
            // The production in old profiles doesn't contain the building's id.
            if (host is { sceneId: SceneId.None })
                host.sceneId = key;
            return host;
        }
        set => base[key, readOnly] = value;
    }

    public override RecipeHost? DefaultValue(SceneId key) => Create(key);

    /// <summary>Creates and stores the production of a building. Returns null if the object has no recipes.</summary>
    public RecipeHost? Create(SceneId key)
    {
        if (PlayerMap.InstanceReadonly.objects[key] is not PlayerBuilding { data: ProductionBuildingData { recipes: { } recipes } })
            return null;
        var host = (RecipeHost)SharedUtils.New(recipes.RecipeHostType);
        host.Create(recipes.itemId, key);
        this[key] = host;
        return host;
    }
}
