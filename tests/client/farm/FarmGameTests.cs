using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>The base class of tests that click the entities of the farm.</summary>
public abstract class FarmGameTests : GameTests
{
    private protected static HomeScene Scene => WorldController.Instance!.Home!;

    /// <summary>The fields: the first three are behind the others, so a drag from the panel to them crosses the others first.</summary>
    private protected static FarmEntityBehaviour[] Fields => [.. Scene.PlayerMap.PlayerEntities.OfType<FarmEntityBehaviour>()];

    /// <summary>The farm's cowshed, which exists from the start and contains three cows.</summary>
    private protected static AnimalsEntityBehaviour Cowshed => FindBuilding<AnimalsEntityBehaviour>("cowshed");

    /// <summary>Returns the farm's only building with this name in the content files.</summary>
    private protected static T FindBuilding<T>(string name) where T : PlayerEntityBehaviour =>
        Scene.PlayerMap.PlayerEntities.OfType<T>().Single(building => building.Data.name == name);

    private protected static Vector2 GetScreenPosition(EntityBehaviour entity) =>
        WorldController.Instance!.WorldToScreenPos(entity.Object.WorldPosition);

    /// <summary>Returns the screen position of a point on the ground.</summary>
    /// <param name="point">The point, in farm cells.</param>
    private protected static Vector2 GetScreenPosition(Vector2 point) => WorldController.Instance!.WorldToScreenPos(FieldSpace.ToWorld(point));

    /// <summary>Clicks an entity, and waits until its panel is open and the camera has stopped moving.</summary>
    private protected void ClickAndWait(EntityBehaviour entity)
    {
        App.Click(GetScreenPosition(entity));
        App.Advance(1.5f);
    }

    /// <summary>Opens the panel of a building that may be outside the window, and waits until the camera shows the building.</summary>
    private protected T OpenPanel<T>(ProductionEntityBehaviour building) where T : UIScreen
    {
        building.Tap();
        App.Advance(1.5f);
        return (T)Top;
    }

    /// <summary>Moves the camera so that the entity is at this position of the screen.</summary>
    private protected void Show(EntityBehaviour entity, Vector2 point)
    {
        var world = WorldController.Instance!;
        var offset = entity.Object.WorldPosition - world.ScreenToWorldPos(point);
        world.CameraController.SetCameraPosition(world.CameraController.WorldFocus + offset);
        App.Frames();
    }

    private protected static void Sow(FarmEntityBehaviour[] fields, string crop) => new Recipes.AddRecipes
    {
        recipe = fields[0].Recipes!.data.elements.First(recipe => recipe.rewards[0].item!.name == crop),
        list = [.. fields.Select(field => new Recipes.BuildingSlotInfo(field.SceneId, 0))],
    }.Run();

    /// <summary>Starts a recipe in one slot of a building, and pays for it.</summary>
    private protected static void StartRecipe(ProductionEntityBehaviour building, RecipeData recipe, int slot = 0) =>
        new Recipes.AddRecipes { recipe = recipe, list = [new(building.SceneId, slot)] }.Run();

    /// <summary>Adds a finished building to the farm. It appears after the next restart.</summary>
    /// <param name="name">The building's name in the content files.</param>
    /// <param name="position">The corner of the building with the smallest coordinates, in farm cells.</param>
    private protected void Build(string name, Vector2Int position)
    {
        var building = GameData.All<PlayerEntityData>().Single(data => data.name == name);
        App.Await(new BuildOnFarm { building = building, x = position.x, y = position.y }.WaitForServerApprove());
    }

    /// <summary>Returns the ripe products of a building, and the experience for collecting them.</summary>
    private protected static IEnumerable<ItemStack> GetHarvest(ProductionEntityBehaviour building)
    {
        ItemStack[] products = [.. building.Recipes!.AllReadyItems];
        return products.Append(ItemStack.Experience(products.Sum(stack => stack.item!.expCount)));
    }

    /// <summary>Drags the pointer over all fields, which uses the tool that the open panel has selected.</summary>
    private protected void Sweep() => App.Drag(3, [.. Fields.Select(GetScreenPosition)]);

    private protected static CanvasGroup GetPanel() => Top.Object.GetBelow<BottomPanel>()!.Object.Get<CanvasGroup>()!;

    private protected static void CheckPanelIsThere() => Assert.Equal((1, true), (GetPanel().Alpha, GetPanel().TakesPointers));
}
