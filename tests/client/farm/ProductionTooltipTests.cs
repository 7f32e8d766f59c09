namespace Corvane.Client.Tests;

/// <summary>Tests the tooltip of a panel, which names the selected tool, or a locked one under the pointer. The tiles have no room for names.</summary>
public sealed class ProductionTooltipTests : FarmGameTests
{
    [Fact]
    public void TooltipShowsTheSelectedCropOrALockedCropUnderThePointer()
    {
        ProductionItemView[] crops = [.. OpenPanel<FarmScreen>(Fields[0]).Tools];
        string wheat = PointAt(crops[0]);
        Assert.Contains("Wheat", wheat);
        Assert.Equal("Carrots Reach level 4 first", PointAt(crops[^1]));
        // A click on a locked crop doesn't select it.
        App.Click(crops[^1].Rect);
        Assert.True(crops[0].IsChosen);
        Assert.Equal(wheat, PointAt(crops[1]));
    }

    [Fact]
    public void TooltipAppearsAfterARestartWithThePointerOnATile()
    {
        PointAt(OpenPanel<FarmScreen>(Fields[0]).Tools.First());
        Game.RestartLater(Duration.Zero, wallet => wallet.SetItems(3, "feed"));
        var feed = OpenPanel<AnimalsScreen>(Cowshed).Tools.First();
        Assert.EndsWith("Click to feed them all", PointAt(feed));

        // The click uses up the feed.
        ClickAndWait(feed.Rect);
        Assert.Equal(0, feed.Tool!.Count);
        Assert.DoesNotContain("Click", PointAt(feed));
    }

    /// <summary>Moves the pointer to a tile, and returns all texts of the tooltip.</summary>
    string PointAt(ProductionItemView tile)
    {
        App.MoveTo(App.Center(tile.Rect));
        App.Frames();
        var labels = Top.Object.GetBelow<ProductionItemTooltip>()!.Object.AllBelow<Label>().ToArray().Where(label => label.Object.IsLive);
        return string.Join(' ', labels.Select(label => label.Text));
    }
}
