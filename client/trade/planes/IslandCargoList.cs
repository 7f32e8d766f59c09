namespace Corvane.Gui.Trade;

/// <summary>The items that a flight to an island can bring. A click on an item shows its probability.</summary>
sealed class IslandCargoList(HydroplaneItemTooltip tooltip) : UIComponent
{
    const float Size = 150;

    public void Show(HydroplaneIslandData island)
    {
        Object.DestroyChildren();
        var row = new Panel { With = [new Row { Gap = 20, Align = new(.5f) }], Rect = { Anchor = Anchor.Fill, Margins = 0 } };
        foreach (var award in island.award)
        {
            var tile = new ItemTile(award.award.GetIcon(), Size, Size + 18) { Count = $"{award.award.amount}" };
            tile.Clicked = () => tooltip.Show(tile.Rect, award);
            row.Add(tile);
        }
        this.Add(row);
    }
}
