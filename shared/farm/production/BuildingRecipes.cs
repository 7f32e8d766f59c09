using Corvane.Modules;

namespace Corvane;

/// <summary>The production of each building that has recipes.</summary>
public sealed class BuildingRecipes : SceneIdCollection<RecipeHost>
{
    /// <summary>Creates the production of a building that was missing in the profile. Called when it is first read.</summary>
    /// <remarks>Also stores it, unlike the base class, so that requests can change it.</remarks>
    public override RecipeHost? DefaultValue(SceneId key) => CreateFor(key);

    /// <summary>Creates and stores the production of a building. Returns null if the object has no recipes.</summary>
    public RecipeHost? CreateFor(SceneId building)
    {
        if (PlayerMap.InstanceReadonly.objects[building] is not PlayerBuilding { data: ProductionBuildingData { recipes: { } recipes } })
            return null;
        var host = (RecipeHost)SharedUtils.New(recipes.RecipeHostType);
        host.Create(recipes.itemId, building);
        this[building] = host;
        return host;
    }

    /// <summary>Adds data that old profiles don't contain, such as the buildings' ids.</summary>
    internal void Repair()
    {
        foreach (var (building, host) in this)
        {
            if (host.sceneId == SceneId.None)
                host.sceneId = building;
            host.Repair();
        }
    }
}
