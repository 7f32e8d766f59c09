using Corvane.Gui;

namespace Corvane.Games;

/// <summary>What a goal of an expedition yields looks as the goal says.</summary>
public sealed class ExpeditionItemLook : IStackLook
{
    public Sprite? GetIcon(ItemStack stack) => GetItem(stack)?.icon.GetSprite();

    public LString? GetName(ItemStack stack) => GetItem(stack)?.caption;

    public LString? GetDescription(ItemStack stack) => GetItem(stack)?.description;

    static ExpeditionItem? GetItem(ItemStack stack) => (stack.expeditionItemNode as IExpeditionItemProducer)?.ExpeditionItem;
}
