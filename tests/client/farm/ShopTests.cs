using Corvane.Gui.Spending;
using Corvane.Kit;

namespace Corvane.Client.Tests;

/// <summary>Tests the shop for objects on the farm, and where it offers to place them.</summary>
public sealed class ShopTests : FarmGameTests
{
    [Fact]
    public void OpenScreenFitsIntoANarrowerWindow()
    {
        App.Click(MainScreen.Instance!.ShopButton.Rect);
        App.Advance(1);
        App.Resize(960, 640);
        App.Advance(1);
        var close = ScreenController.Instance.Peek()!.Object.GetBelow<RoundButton>()!;
        Assert.InRange(App.Center(close.Rect).X, 0, 960 - 20);
    }

    /// <summary>The player buys a hay bale while the shop would place it behind the mill, which hides it completely.</summary>
    /// <param name="isDragged">Whether the player drags the hay bale to this position. Otherwise the player only clicks its price.</param>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void PurchaseStaysBehindTheMillOnlyIfThePlayerDropsItThere(bool isDragged)
    {
        GrowUp();
        var behindMill = new Vector2(9, 1);
        AimAt(behindMill + new Vector2(.5f));
        if (isDragged)
            App.Drag(20, App.Center(OpenCard("hayBale").Rect), new(60, 200), ShopScreen.DefaultItemPosition, ShopScreen.DefaultItemPosition);
        else
            App.Click(OpenCard("hayBale").BuyButton.Rect);
        App.Advance(2);
        var bale = Tool.PlayerEntity!;
        Assert.Equal(isDragged, bale.position == behindMill);
        Assert.Equal(isDragged ? "feedMill" : "hayBale", GetSeenAt(bale));
    }

    /// <summary>The player buys a bakery. The nearest free position is directly in front of a hay bale, which the bakery would hide completely.</summary>
    /// <param name="x">The distance from the hay bale to the position that the shop prefers for the bakery, on the x axis, in farm cells.</param>
    /// <param name="y">The same on the y axis. The bakery has room there if this is 1.5, but not if it is 0.5.</param>
    [Theory]
    [InlineData(1.5f, .5f), InlineData(2.5f, 1.5f)]
    public void PurchaseHidesNoOtherObject(float x, float y)
    {
        GrowUp();
        AimAt(new(10.5f, 6.5f));
        App.Click(OpenCard("hayBale").BuyButton.Rect);
        App.Advance(2);
        var bale = Tool.PlayerEntity!;
        App.Click(Tool.ApplyButton.Rect);
        App.Advance(1);
        AimAt(bale.position + new Vector2(x, y));
        OpenShop(ShopData.Instance.pages.Single(page => page.name == "factories"));
        App.Click(Offer("bakery").BuyButton.Rect);
        App.Advance(2);
        Assert.Equal("bakery", Tool.PlayerEntity!.Data.name);
        Assert.Equal("hayBale", GetSeenAt(bale));
    }

    /// <summary>The player buys an apple tree while the shop would place it in front of a field. The farm's first apple tree is seven cells away.</summary>
    [Fact]
    public void PurchaseThatWouldHideAnObjectStaysNearItsFreePosition()
    {
        GrowUp();
        var free = new Vector2(7, 6);
        AimAt(free + Vector2.One);
        OpenShop(ShopData.Instance.pages.Single(page => page.name == "fields"));
        App.Click(Offer("appleTree").BuyButton.Rect);
        App.Advance(2);
        Assert.Equal(1, Vector2.Distance(free, Tool.PlayerEntity!.position));
    }

    [Fact]
    public void PurchaseWithoutEnoughCoinsOffersSome()
    {
        int price = GlobalConfigs.Instance.entities.bakery.GetPerInstanceData(0).shopCost.Single().amount;
        Game.RestartLater(Duration.Zero, wallet => wallet.currency[CurrencyType.Money].count = price - 1);
        OpenShop(ShopData.Instance.pages.Single(page => page.name == "factories"));
        App.Click(Offer("bakery").BuyButton.Rect);
        App.Advance(2);
        StartedGame.Exchange(() =>
        {
            App.Click(Tool.ApplyButton.Rect);
            App.Advance(1);
            Assert.IsType<NotEnoughResourcesPopup>(Top);
            Game.VisitBank();
        }, price: [], reward: []);
        Assert.Empty(Scene.PlayerMap.PlayerEntities.OfType<FactoryEntityBehaviour>());
    }

    [Fact]
    public void NewFieldsStayInLineEvenBehindTallCrops()
    {
        GrowUp();
        Sow(Fields, "corn");
        Game.RestartLater(Duration.Minutes(30));
        foreach (var field in Fields)
        {
            Assert.True(EntityPlaceChecker.TryFindPositionNear(field, 5, out var nearest));
            Assert.True(EntityPlaceChecker.TryFindVisiblePositionNear(field, MathUtils.Round(field.position), 5, out var offered));
            Assert.Equal(nearest, offered);
        }
    }

    [Fact]
    public void ToolShowsEveryItemOfAPrice()
    {
        GrowUp();
        var prices = GameData.All<DecorData>().Single(decor => decor.name == "hayBale").GetPerInstanceData(-1);
        var usual = prices.shopCost;
        Assert.Equal(("30", 0), Show(usual));
        Assert.Equal(("", 2), Show([.. usual, ItemStack.Item(GlobalConfigs.Instance.items.wheat!, 4)]));

        (string Price, int Listed) Show(ItemStack[] cost)
        {
            prices.shopCost = cost;
            try
            {
                App.Click(OpenCard("hayBale").BuyButton.Rect);
                App.Advance(2);
                var shown = (Tool.ApplyButton.Price, Tool.Object.AllBelow<ItemStackView>().ToArray().Length);
                App.Click(Tool.CancelButton.Rect);
                App.Advance(1);
                return shown;
            }
            finally
            {
                prices.shopCost = usual;
            }
        }
    }

    [Fact]
    public void CardShowsHowManyPensThePlayerCanOwnAtTheCurrentLevel()
    {
        // The last pen needs one more level.
        var pens = GlobalConfigs.Instance.entities.cowshed.perInstanceData;
        Game.RestartLater(Duration.Zero, wallet => wallet.level = pens[^1].requiredLevel - 1, people: pens[^1].requiredPopulation);
        OpenShop(ShopData.Instance.pages.Single(page => page.name == "animals"));
        var labels = Offer("cowshed").Object.AllBelow<Label>().ToArray().Where(label => label.Object.IsLive);
        Assert.Contains($"1/{pens.Length - 1}", labels.Select(label => label.Text));
    }

    /// <summary>The player can get the decoration only from the season, so its card has no requirement.</summary>
    [Fact]
    public void CardOfASeasonAwardShowsOnlyItsNameAndTheWayToTheSeason()
    {
        var decor = GameData.All<DecorData>().Single(decor => decor.name == "hayBale");
        var card = MainScreen.Instance!.Object.AddChild(new ShopEntityItemView(new AwardedDecorItem(decor, AwardedDecorItem.AwardType.SeasonPass)));
        App.Frames();
        Assert.Equal([$"{decor.caption}", "Season prize"], card.Object.AllBelow<Label>().ToArray().Select(label => label.Text).Where(text => text != ""));
    }

    void GrowUp() => Game.RestartLater(Duration.Zero, wallet => wallet.level = 12);

    /// <summary>Moves the camera so that clicked offers appear at a position of the farm.</summary>
    /// <param name="middle">The position for the middle of the offered object, in farm cells.</param>
    static void AimAt(Vector2 middle)
    {
        var world = WorldController.Instance!;
        var offset = FieldSpace.ToWorld(middle) - world.ScreenToWorldPos(ShopScreen.DefaultItemPosition);
        world.CameraController.SetCameraPosition(world.CameraController.WorldFocus + offset);
    }

    /// <summary>Returns the name of the object that the player sees at the middle of an entity: the entity itself, or one in front of it.</summary>
    static string GetSeenAt(PlayerEntityBehaviour entity)
    {
        var middle = Vector3.Transform(entity.View!.Bounds.Center, entity.View.Object.LocalToWorld);
        return Scene.Raycast(WorldController.Instance!.WorldToScreenPos(middle))[0].Object.GetAbove<PlayerEntityBehaviour>()!.Data.name;
    }

    /// <summary>Opens the page of decorations, and returns the card of one of them.</summary>
    ShopEntityItemView OpenCard(string name)
    {
        OpenDecorations();
        return Offer(name);
    }
}
