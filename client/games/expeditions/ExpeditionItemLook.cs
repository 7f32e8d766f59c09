using Corvane.Gui;

namespace Corvane.Games;

/// <summary>Provides the icon, name and description of an item that a node of an expedition produces. The node's record defines them.</summary>
public sealed class ExpeditionItemLook : IStackLook
{
    public Sprite? GetIcon(ItemStack stack) => GetItem(stack)?.icon.GetSprite();

    public LString? GetName(ItemStack stack) => GetItem(stack)?.caption;

    public LString? GetDescription(ItemStack stack) => GetItem(stack)?.description;

    static ExpeditionItem? GetItem(ItemStack stack) => (stack.expeditionItemNode as IExpeditionItemProducer)?.ExpeditionItem;
}
