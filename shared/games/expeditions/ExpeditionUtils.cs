using Corvane.Modules;

namespace Corvane;

/// <summary>Counts and spends the items that one goal of an expedition yields for other goals.</summary>
/// <remarks>
/// While the goal is in progress, the number of available items is its progress minus the items already used. A completed goal provides
/// all items that other goals still need.
/// </remarks>
public static class ExpeditionUtils
{
    public static int CountExpeditionItem(ItemStack stack) => CountExpeditionItem(stack.expeditionItemNode);

    public static int CountExpeditionItem(ExpeditionNode? producer)
    {
        if (producer is null)
            return 0;
        var expeditions = Expeditions.InstanceReadonly;
        var state = expeditions.GetNodeState(producer, out var record);
        if (state >= NodeState.Completed)
            return expeditions.CountRemainExpeditionItemConsumers(producer);
        return expeditions.IsNodeUnlocked(producer, out _) ? producer.GetProgress(record) - (record?.consumed ?? 0) : 0;
    }

    public static void SpendExpeditionItem(ExpeditionNode? producer, int amount)
    {
        if (amount < 1 || producer is null)
            return;
        var expeditions = Expeditions.Instance;
        if (expeditions.GetNodeState(producer, out _) >= NodeState.Completed)
            return;
        if (CountExpeditionItem(producer) < amount)
            throw new InvalidOperationException("Not enough expedition items from " + producer.displayName);
        expeditions.GetOrCreateRecord(producer).consumed += amount;
    }
}
