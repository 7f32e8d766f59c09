using Corvane.Gui;
using Corvane.Gui.World;

namespace Corvane.Games;

/// <summary>Shows the finished products above a workshop. A click on the tooltip collects them.</summary>
public sealed class ExpeditionFactoryEntityTooltip : SignTooltip
{
    readonly SimpleList _list = new()
    {
        prefab = () => new ItemStackView(96) { defaultMode = ItemStackView.ViewMode.Icon },
        With = [new Row { Gap = 6, Align = new(.5f), FitsWidth = true, FitsHeight = true }]
    };

    public ExpeditionFactoryEntityTooltip()
    {
        var products = new Row { Gap = 6, Align = new(.5f), Children = [_list, Badge.Check(20)] };
        Children = [new Bubble(products) { Padding = new(18, 18, 18, 16), TailLength = 26 }.OverCenter()];
    }

    /// <param name="product">The product. If it is empty, only a check mark is shown, as for a finished bridge.</param>
    /// <param name="count">The number of finished products.</param>
    public void SetData(ItemStack product, int count) => _list.SetData(Enumerable.Repeat(product, product.exists ? count : 0));
}
