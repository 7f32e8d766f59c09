/*
 * Builds a grid with one cell for each material in the game data, above an icon and the buy
 * button.
 */
namespace Corvane.Gui.Events;

/// <summary>The page of the daily offer of building materials.</summary>
[Template("materialsLayout")]
public sealed class MaterialsLayout : PromoLayout
{
    const int Columns = 3;

    static readonly Lkey Sold = "Delivered! The next load comes tomorrow.";

    public MaterialsLayout()
    {
        // Three cells and two gaps take 1158 of the 1180 units between the insets. Two rows take
        // 476 of 490, so a seventh material would overflow.
        var load = new Panel { With = [new Grid { CellSize = new(370, 226), Gap = new(24), Columns = Columns, Align = new(.5f) }] };
        foreach (var material in GameData.All<ItemData>().Where(item => item.category is ItemData.Category.Materials or ItemData.Category.RecycleMaterials))
            load.Add(new PromoSpecificStackRenderer(ItemStack.Item(material, 1)));
        AddCard(
            load.Sized(height: 490).In(Anchor.FillTop, new(30, 36, 30, 0)),
            new PromoIconRenderer().Sized(180, 180).On(Anchor.Bottom, -380, 90),
            CreateBuyButton(Sold));
    }
}
