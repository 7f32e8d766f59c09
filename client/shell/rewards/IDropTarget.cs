namespace Corvane.Gui.Shell;

/// <summary>A target to which rewards can fly. Usually this is a counter.</summary>
public interface IDropTarget
{
    /// <summary>Called before a reward appears. Counters leave the stack out until it has arrived.</summary>
    void PrepareFly(ItemStack stack) { }

    /// <summary>Called when a reward starts to fly to the target.</summary>
    void StartFly(ItemStack stack) { }

    /// <summary>Called when a reward has arrived, or when its flight was cancelled. The amounts of <see cref="FakeInventory"/> already include it.</summary>
    void EndFly(ItemStack stack);

    /// <summary>Returns the position to which rewards fly, in screen pixels.</summary>
    Vector2 GetFlyDestination();
}

/// <summary>A counter for an item or a currency. Usually, rewards fly to the top screen's first suitable counter, even to a hidden one.</summary>
public interface ICounter : IDropTarget
{
    /// <summary>Returns whether rewards of this kind fly to the counter.</summary>
    bool IsTarget(ItemStack stack);
}

/// <summary>A counter that shows how many goods are in the barn.</summary>
public interface IGoodsCounter : ICounter;

/// <summary>Chooses the target of rewards before the counters are considered.</summary>
public interface IDropTargetProvider
{
    /// <summary>Returns the target for a reward, or null for its usual counter.</summary>
    IDropTarget? GetDropTarget(ItemStack stack);
}
