using Corvane.Gui.Spending;

namespace Corvane.Client.Tests;

/// <summary>Tests how the player buys objects in the shop, places them on the farm and stores them again.</summary>
public sealed class PlacingTests : EditingGameTests
{
    static IEnumerable<FarmDecorEntityBehaviour> Decorations => Scene.PlayerMap.PlayerEntities.OfType<FarmDecorEntityBehaviour>();

    [Fact]
    public void DecorationIsBoughtStoredAndPlacedAgainForFree()
    {
        GetRich();
        int moneyAfterPurchase = Wallet.money - FlowerBed.GetPerInstanceData(0).shopCost.Single().amount;
        OpenShop("decor");
        var bed = DragOntoTheFarm("flowerBed");
        ClickAndWait(Tool.ApplyButton.Rect);
        Assert.Same(bed, Decorations.Single());
        Assert.Equal(moneyAfterPurchase, Wallet.money);

        Lift(bed);
        App.Click(Tool.InventoryButton.Rect);
        // Waits until the flower bed has flown into storage.
        App.Advance(4);
        Assert.Empty(Decorations);
        Assert.True(Grid.CellTest(bed.RectInt, HomeSceneGrid.Flags.FarmFree));

        OpenShop("decor");
        Assert.True(Offer("flowerBed").FromInventory);
        ChooseInShop("flowerBed");
        ClickAndWait(Tool.ApplyButton.Rect);
        Assert.Single(Decorations);
        Assert.Equal(moneyAfterPurchase, Wallet.money);
    }

    [Fact]
    public void NextFieldIsOfferedAfterOneWasPlaced()
    {
        GetRich();
        int fieldCount = Fields.Length;
        OpenShop("fields");
        ChooseInShop("Field");
        for (int i = 0; i < 2; i++)
        {
            App.Click(Tool.ApplyButton.Rect);
            // The second click of a double click doesn't buy another field.
            App.Advance(.2f);
            App.Click(App.Center(Tool.ApplyButton.Rect));
            App.Advance(2);
        }
        App.Press(Key.Escape);
        App.Advance(1);
        Assert.Equal(fieldCount + 2, Fields.Length);
        Assert.True(MainScreen.Instance!.InState(MainScreen.StateType.Default));
    }

    [Fact]
    public void PurchaseCanBeCancelledBeforeTheBuildingIsPlaced()
    {
        int money = Wallet.money;
        ClickAndWait(MainScreen.Instance!.ShopButton.Rect);
        // A click on the picture has the same effect as a click on the price.
        ClickAndWait(((ShopScreen)Top).Offers.First().Rect);
        Assert.NotNull(Tool.PlayerEntity);
        App.Press(Key.Escape);
        App.Advance(1);
        Assert.True(MainScreen.Instance!.InState(MainScreen.StateType.Default));
        Assert.Equal(money, Wallet.money);
    }

    /// <summary>The screen from which the player came to the shop must not stay open above the farm.</summary>
    [Fact]
    public void PurchaseCanBePlacedEvenIfTheShopWasOpenedFromAScreen()
    {
        App.Await(ScreenController.Screen<SettingsScreen>().Show());
        App.Await(ScreenController.Screen<ShopScreen>().Show());
        App.Advance(1);
        ChooseInShop(((ShopScreen)Top).Offers.First());
        Assert.IsType<MainScreen>(Top);
        Assert.True(MainScreen.Instance!.IsEditing);
    }

    [Fact]
    public void AFullFarmLeadsToNewLand()
    {
        FillFarm();
        ClickAndWait(MainScreen.Instance!.ShopButton.Rect);
        ChooseInShop(((ShopScreen)Top).Offers.First());
        Assert.False(Tool.ApplyButton.Interactable);
        App.Click(Tool.LandButton.Rect);
        App.Until(() => Top is BuySomethingScreen or UnlockBuildingScreen);
        App.Advance(1);
    }

    [Fact]
    public void SearchForSpaceOnAFullFarmIsFast()
    {
        FillFarm();
        double milliseconds = CpuTime.Measure(() => Assert.False(EntityPlaceChecker.TryFindPositionNear(Field, radius: 50, out _)));
        Assert.InRange(milliseconds, 0, 5);
    }

    /// <summary>Occupies every second cell of the farm, so that there is no room for any building.</summary>
    static void FillFarm()
    {
        foreach (var cell in Grid.Rect.Cells)
            if ((cell.x + cell.y) % 2 == 0)
                Grid[cell].Add(Field, logError: false);
    }

    /// <summary>Drags an object from its card to a free position on the farm, where the player can buy it.</summary>
    PlayerEntityBehaviour DragOntoTheFarm(string name)
    {
        var card = App.Center(Offer(name).Rect);
        App.Press(card);
        // The pointer passes over the neighbouring cards. The object appears under the pointer, which still moves while the shop closes.
        foreach (float distance in (float[])[60, 140, 300, 200])
        {
            App.MoveTo(card - new Vector2(distance, 0));
            App.Frames(2);
        }
        App.Advance(1);
        var placed = Tool.PlayerEntity!;
        var free = FindFreePosition(placed);
        App.MoveTo(GetScreenPosition(GetMiddle(placed, free)));
        App.Advance(.2f);
        App.Release();
        App.Advance(1);
        Assert.Equal(free.ToVector2(), placed.position);
        Assert.True(Tool.ApplyButton.Interactable);
        return placed;
    }
}
