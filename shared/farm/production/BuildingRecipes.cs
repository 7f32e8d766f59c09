using Corvane.Modules;

namespace Corvane;

/// <summary>The production host of each production building. A building gets its host when somebody first asks for it.</summary>
public sealed class BuildingRecipes : SceneIdCollection<RecipeHost>
{
    public override RecipeHost? this[SceneId key, bool readOnly = true]
    {
        get
        {
            var host = base[key, readOnly];
            // Old profiles stored hosts without their place.
            if (host is { sceneId: SceneId.None })
                host.sceneId = key;
            return host;
        }
        set => base[key, readOnly] = value;
    }

    /// <summary>None for whatever isn't a production building.</summary>
    public override RecipeHost? DefaultValue(SceneId key)
    {
        if (PlayerMap.InstanceReadonly.objects[key] is not PlayerBuilding { data: ProductionBuildingData { recipes: { } recipes } })
            return null;
        var host = (RecipeHost)SharedUtils.New(recipes.RecipeHostType);
        host.Create(recipes.itemId, key);
        this[key] = host;
        return host;
    }
}
