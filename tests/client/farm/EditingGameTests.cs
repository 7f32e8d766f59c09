using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>The base class of tests that place and move objects on the farm. Positions and distances are in farm cells.</summary>
public abstract class EditingGameTests : FarmGameTests
{
    /// <summary>The duration of a press that lifts an object, in seconds.</summary>
    const float LongPress = .7f;

    /// <summary>The tool with which the player places and moves objects.</summary>
    private protected static EditEntityTool Tool => MainScreen.Instance!.EditTool;

    private protected static HomeSceneGrid Grid => HomeSceneGrid.Get()!;
    private protected static Inventory Wallet => Inventory.InstanceReadonly;

    /// <summary>The field that these tests move.</summary>
    private protected static FarmEntityBehaviour Field => Fields[0];

    private protected static DecorData FlowerBed => GameData.All<DecorData>().Single(decor => decor.name == "flowerBed");

    /// <summary>Restarts the game with a level at which the shop sells decorations, and with enough coins for them.</summary>
    /// <param name="storedBeds">The number of flower beds that the player has in storage.</param>
    private protected void GetRich(int storedBeds = 0) => Game.RestartLater(Duration.Zero, wallet =>
    {
        wallet.level = 12;
        wallet.AddCoins(5000);
        if (storedBeds > 0)
            wallet.items[FlowerBed.itemId] = storedBeds;
    });

    /// <summary>Opens a page of the shop, given by its name in the content files.</summary>
    private protected void OpenShop(string page)
    {
        ClickAndWait(MainScreen.Instance!.ShopButton.Rect);
        var tab = Top.Object.AllBelow<ShopTab>().ToArray().Single(tab => ((ShopPageData)tab.key!).name == page);
        ClickAndWait(tab.Rect);
    }

    /// <summary>Returns the card of an object on the open page of the shop.</summary>
    private protected static ShopEntityItemView Offer(string name) => ((ShopScreen)Top).Offers.Single(offer => offer.PlayerData.name == name);

    /// <summary>Clicks the price of an object on the open page of the shop, and waits until the shop has closed and the object is on the farm.</summary>
    /// <returns>The new object. The player can still move it, and must then confirm the purchase.</returns>
    private protected PlayerEntityBehaviour ChooseInShop(string name) => ChooseInShop(Offer(name));

    /// <inheritdoc cref="ChooseInShop(string)"/>
    private protected PlayerEntityBehaviour ChooseInShop(ShopEntityItemView offer)
    {
        App.Click(offer.BuyButton.Rect);
        App.Advance(2);
        return Tool.PlayerEntity!;
    }

    /// <summary>Returns a free position for an entity, some cells away. A click on the middle of that area hits no object.</summary>
    private protected static Vector2Int FindFreePosition(PlayerEntityBehaviour entity)
    {
        // The buttons of the main screen and of the tool are outside this area.
        var visible = new RectF(60, 180, 1160, 460);
        return Grid.Rect.Cells.First(cell =>
        {
            bool isFar = Vector2.Distance(GetMiddle(entity, cell), entity.position) > 4;
            var point = GetScreenPosition(GetMiddle(entity, cell));
            return isFar && EntityPlaceChecker.CheckCanPlace(entity, cell.ToVector2()) && visible.Contains(point) && Scene.RaycastTap(point) == null;
        });
    }

    /// <summary>Returns the middle of an entity that stands at this position.</summary>
    private protected static Vector2 GetMiddle(PlayerEntityBehaviour entity, Vector2Int position) =>
        position.ToVector2() + entity.RectInt.ToFloatRect().Size / 2;

    /// <summary>Presses an entity until the tool for moving has lifted it. The pointer stays pressed.</summary>
    private protected void PressAndLift(PlayerEntityBehaviour entity)
    {
        App.Press(GetScreenPosition(entity));
        App.Advance(LongPress);
    }

    /// <summary>Lifts an entity with a long press, and releases the pointer.</summary>
    private protected void Lift(PlayerEntityBehaviour entity)
    {
        PressAndLift(entity);
        App.Release();
        App.Advance(.5f);
        Assert.Same(entity, Tool.PlayerEntity);
    }

    /// <summary>Lifts an entity and moves it to another position with a click there. The player still has to confirm the move.</summary>
    private protected void Move(PlayerEntityBehaviour entity, Vector2Int position)
    {
        Lift(entity);
        App.Click(GetScreenPosition(GetMiddle(entity, position)));
        App.Advance(.3f);
        Assert.Equal(position.ToVector2(), entity.position);
    }

    /// <summary>Drags a lifted entity to another position. Unlike a click, this also works right beside the entity.</summary>
    private protected void Drag(PlayerEntityBehaviour entity, Vector2Int position)
    {
        App.Drag(steps: 5, GetScreenPosition(entity), GetScreenPosition(GetMiddle(entity, position)));
        App.Advance(.3f);
        Assert.Equal(position.ToVector2(), entity.position);
    }

    /// <summary>Chooses the better type of road in the tool for roads, and lays it on one cell. The player still has to confirm this.</summary>
    private protected void LayRoad(Vector2Int cell)
    {
        ClickAndWait(MainScreen.Instance!.RoadBuildingButton.Rect);
        ClickAndWait(MainScreen.Instance!.EditRoadTool.KindTiles[1].Rect);
        App.Click(GetScreenPosition(cell.ToVector2() + new Vector2(.5f)));
        App.Advance(.5f);
    }
}
