namespace Corvane;

/// <summary>A goal to which the game can show the way.</summary>
public interface IENodeWithHint
{
    IEnumerable<SceneIdRef> GetHintTargets();
}

/// <summary>A goal that yields things for others.</summary>
public interface IExpeditionItemProducer : IENodeWithHint
{
    ExpeditionItem? ExpeditionItem { get; }
}

/// <summary>A goal that uses up what others yield.</summary>
public interface IExpeditionItemConsumer
{
    /// <summary>So many of the stack it still needs.</summary>
    int GetRemainingCount(ExpeditionNodeProgress? progress, ItemStack stack);

    /// <summary>All that it uses.</summary>
    IEnumerable<ItemStack> GetAllItems();
}

/// <summary>A goal that players may not see among the parts of another.</summary>
public interface IENodeHidden
{
    bool HideIfSubtask { get; }
}
