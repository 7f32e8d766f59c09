namespace Corvane;

/// <summary>Things that the nodes of an expedition make, and the nodes behind them use.</summary>
public static class ExpeditionUtils
{
    public static int CountExpeditionItem(ItemStack stack) => 0;

    public static void SpendExpeditionItem(ExpeditionNode node, int amount) =>
        RequestBase.Fail("Not enough expedition items from " + node, node.ItemId, node.fileId);
}
