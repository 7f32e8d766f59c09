using Corvane.Spending;

namespace Corvane.Client.Tests;

/// <summary>Tests where the game leads players who ask for a missing item.</summary>
public sealed class ItemFinderTests : GameTests
{
    [Fact]
    public void MissingItemLeadsToItsSource()
    {
        var items = GlobalConfigs.Instance.items;
        AssertLeadsTo<FarmScreen>(ItemStack.Item(items.wheat!, 1));
        AssertLeadsTo<AnimalsScreen>(ItemStack.Item(items.milk!, 1));
        AssertLeadsTo<OrderBoardScreen>(ItemStack.Money(5));
    }

    /// <summary>Bread comes from the bakery, which the player doesn't have yet. So the order board closes, and a tutorial points at the shop.</summary>
    [Fact]
    public void MissingItemWithoutItsBuildingLeadsToTheShop()
    {
        AssertLeadsTo<OrderBoardScreen>(ItemStack.Money(5));
        App.Await(ItemFinderUtils.ShowBuilding(ItemStack.Item(GlobalConfigs.Instance.items.bread!, 1), needTap: true));
        App.Until(() => TutorialBehaviour.Instance.Arrows.Count > 0);
        App.Click(App.Center(MainScreen.Instance!.ShopButton.Rect));
        App.Until(() => Top is ShopScreen);
    }

    /// <summary>Glass comes by ship and by plane, salt only by plane. The port comes first, because the planes' islands may still be locked.</summary>
    [Theory]
    [InlineData("glass", ItemSource.Cargoport), InlineData("salt", ItemSource.Hydroplane)]
    public void PortIsPreferredToTheIslands(string item, ItemSource source)
    {
        var missing = ItemStack.Item(GameData.All<ItemData>().Single(data => data.name == item), 1);
        Assert.Equal(source, Origins.Of(missing)!.Source);
    }

    /// <summary>Checks that a missing item leads the player to this screen within a second.</summary>
    void AssertLeadsTo<T>(ItemStack missing) where T : UIScreen
    {
        App.Await(ItemFinderUtils.ShowBuilding(missing, needTap: true));
        App.Advance(1);
        Assert.IsType<T>(Top);
    }
}
