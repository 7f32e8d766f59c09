namespace Corvane;

/// <summary>A goal for which the client can point out objects on the map, for example the obstacles to clear.</summary>
public interface IENodeWithHint
{
    IEnumerable<SceneIdRef> GetHintTargets();
}

/// <summary>A goal that yields items for other goals.</summary>
public interface IExpeditionItemProducer : IENodeWithHint
{
    ExpeditionItem? ExpeditionItem { get; }
}

/// <summary>A goal that needs items from other goals.</summary>
public interface IExpeditionItemConsumer
{
    /// <summary>Returns how many more of an item the goal needs.</summary>
    int GetRemainingCount(ExpeditionNodeProgress? progress, ItemStack stack);

    /// <summary>Returns all items that the goal uses, including those that were already paid. For a workshop, returns the items for one product.</summary>
    IEnumerable<ItemStack> GetAllItems();
}

/// <summary>A goal that can be hidden in the list of a quest's tasks.</summary>
public interface IENodeHidden
{
    bool HideIfSubtask { get; }
}
