namespace Corvane.Gui.Shell;

/// <summary>Something on the screen that rewards fly to, mostly the counter that shows how many there are.</summary>
public interface IDropTarget
{
    /// <summary>The stack is in the air from now on: a counter takes it off what it shows.</summary>
    void PrepareFly(ItemStack stack) { }

    /// <summary>It leaves the place where it arose.</summary>
    void StartFly(ItemStack stack) { }

    /// <summary>It has arrived.</summary>
    void EndFly(ItemStack stack);

    /// <summary>A point of the screen.</summary>
    Vector2 GetFlyDestination();
}

/// <summary>Shows how much the player has of something.</summary>
public interface ICounter : IDropTarget
{
    /// <summary>It counts such things.</summary>
    bool IsTarget(ItemStack stack);
}

/// <summary>Shows how many goods the player has, all together.</summary>
public interface IGoodsCounter : ICounter;

/// <summary>Says where rewards go, before the counters of the screen are asked.</summary>
public interface IDropTargetProvider
{
    /// <summary>Null leaves it to the counters.</summary>
    IDropTarget? GetDropTarget(ItemStack stack);
}
