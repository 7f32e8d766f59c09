using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>The base class of tests that click the entities of the farm.</summary>
public abstract class FarmGameTests : GameTests
{
    private protected static HomeScene Scene => WorldController.Instance!.Home!;

    /// <summary>The fields: the first three are behind the others, so a drag from the panel to them crosses the others first.</summary>
    private protected static FarmEntityBehaviour[] Fields => [.. Scene.PlayerMap.PlayerEntities.OfType<FarmEntityBehaviour>()];

    /// <summary>The tool with which the player places and moves objects.</summary>
    private protected static EditEntityTool Tool => MainScreen.Instance!.EditTool;

    private protected static Vector2 GetScreenPosition(EntityBehaviour entity) =>
        WorldController.Instance!.WorldToScreenPos(entity.Object.WorldPosition);

    /// <summary>Clicks an entity, and waits until its panel is open and the camera has stopped moving.</summary>
    private protected void ClickAndWait(EntityBehaviour entity)
    {
        App.Click(GetScreenPosition(entity));
        App.Advance(1.5f);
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

    /// <summary>Returns the ripe products of a building, and the experience for collecting them.</summary>
    private protected static IEnumerable<ItemStack> GetHarvest(ProductionEntityBehaviour building)
    {
        ItemStack[] products = [.. building.Recipes!.AllReadyItems];
        return products.Append(ItemStack.Experience(products.Sum(stack => stack.item!.expCount)));
    }

    /// <summary>Drags the pointer over all fields, which uses the tool that the open panel has selected.</summary>
    private protected void Sweep() => App.Drag(3, [.. Fields.Select(GetScreenPosition)]);

    /// <summary>Opens the shop's page of decorations.</summary>
    private protected void OpenDecorations() => OpenShop(ShopData.Instance.decorPage);

    /// <summary>Opens a page of the shop.</summary>
    private protected void OpenShop(ShopPageData page)
    {
        App.Click(MainScreen.Instance!.ShopButton.Rect);
        App.Advance(1);
        App.Click(Top.Object.AllBelow<ShopTab>().ToArray().Single(tab => Equals(tab.key, page)).Rect);
        App.Advance(.5f);
    }

    /// <summary>Returns the card of an object on the open page of the shop.</summary>
    private protected static ShopEntityItemView Offer(string name) => ((ShopScreen)Top).Offers.Single(offer => offer.PlayerData.name == name);

    private protected static CanvasGroup GetPanel() => Top.Object.GetBelow<BottomPanel>()!.Object.Get<CanvasGroup>()!;

    private protected static void CheckPanelIsThere() => Assert.Equal((1, true), (GetPanel().Alpha, GetPanel().TakesPointers));
}
