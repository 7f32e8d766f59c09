using Corvane.Gui;
using Corvane.Gui.World;
using Corvane.Kit;

namespace Corvane.Games;

/// <summary>What a workshop has ready. A click on it takes it.</summary>
public sealed class ExpeditionFactoryEntityTooltip : ClickableEntityTooltip
{
    readonly SimpleList _list = new() { prefab = () => new ItemStackView(96) { defaultMode = ItemStackView.ViewMode.Icon }, With = [new Row { Gap = 6, Align = new(.5f), FitsWidth = true, FitsHeight = true }] };

    public ExpeditionFactoryEntityTooltip() =>
        Children = [new Bubble(new Panel { With = [new Row { Gap = 6, Align = new(.5f) }], Children = [_list, Badge.Check(20)] }) { Padding = new(18, 18, 18, 16), TailLength = 26, Rect = { Anchor = Anchor.Center with { Pivot = new(.5f, 0) }, Position = new(0, 26) } }];

    public override bool DestroyOnClose => true;

    public override bool InfluenceOtherTips => false;

    /// <param name="product">None: a bridge is just ready.</param>
    /// <param name="count">So many of it.</param>
    public void SetData(ItemStack product, int count) => _list.SetData(Enumerable.Repeat(product, product.exists ? count : 0));
}
