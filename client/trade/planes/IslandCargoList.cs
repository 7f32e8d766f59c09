namespace Corvane.Gui.Trade;

/// <summary>The items that a flight to an island can bring. A click on an item shows its probability.</summary>
sealed class IslandCargoList(HydroplaneItemTooltip tooltip) : UIComponent
{
    public void Show(HydroplaneIslandData island) =>
        this.Refill(new Row { Gap = 20, Align = new(.5f), Children = [.. island.award.Select(CreateTile)] }.In(Anchor.Fill));

    ItemTile CreateTile(HydroplaneIslandData.HydroplaneAward award)
    {
        var tile = new ItemTile(award.award.GetIcon(), 150, 168) { Count = $"{award.award.amount}" };
        tile.Clicked = () => tooltip.Show(tile.Rect, award);
        return tile;
    }
}
