using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>The page of the daily offer of building materials.</summary>
[Template("materialsLayout")]
public sealed class MaterialsLayout : PromoLayout
{
    const int Columns = 3;

    static readonly Lkey Sold = "Delivered! The next load comes tomorrow.";

    public MaterialsLayout()
    {
        var card = Card(Left, Width, 700);
        var load = new Panel { With = [new Grid { CellSize = new(370, 226), Gap = new(24), Columns = Columns, Align = new(.5f) }] };
        foreach (var material in GameData.All<ItemData>().Where(item => item.category is ItemData.Category.Materials or ItemData.Category.RecycleMaterials))
            load.Add(new PromoSpecificStackRenderer(ItemStack.Item(material, 1)));
        var buy = new PromoBuyButtonRenderer().Around(Width / 2, 618, 480, 112);
        var sold = Lettering.Plain("", 40).Localized(Sold).Centred().Around(Width / 2, 618, Width - 120, 112);
        card.Add(
            load.At(30, 36, Width - 60, 490),
            new PromoIconRenderer().Around(Width / 2 - 380, 610, 180, 180),
            new PromoTicketRenderer().Around(Width - 130, 60),
            buy, sold, new PromoCooldownRenderer(buy, sold));
        Content.Add(card);
    }
}
