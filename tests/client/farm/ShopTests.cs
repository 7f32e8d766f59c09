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
        var (world, behindMill) = (WorldController.Instance!, new Vector2(9, 1));
        var offset = FieldSpace.ToWorld(behindMill + new Vector2(.5f)) - world.ScreenToWorldPos(ShopScreen.DefaultItemPosition);
        world.CameraController.SetCameraPosition(world.CameraController.WorldFocus + offset);
        if (isDragged)
            App.Drag(20, App.Center(OpenCard("hayBale").Rect), new(60, 200), ShopScreen.DefaultItemPosition, ShopScreen.DefaultItemPosition);
        else
            App.Click(OpenCard("hayBale").BuyButton.Rect);
        App.Advance(2);
        var bale = Tool.PlayerEntity!;
        Assert.Equal(isDragged, bale.position == behindMill);
        var middle = Vector3.Transform(bale.View!.Bounds.Center, bale.View.Object.LocalToWorld);
        var seen = Scene.Raycast(world.WorldToScreenPos(middle))[0].Object.GetAbove<PlayerEntityBehaviour>()!;
        Assert.Equal(isDragged ? "feedMill" : "hayBale", seen.Data.name);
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

    /// <summary>Opens the page of decorations, and returns the card of one of them.</summary>
    ShopEntityItemView OpenCard(string name)
    {
        OpenDecorations();
        return Offer(name);
    }
}
