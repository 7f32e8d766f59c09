using Corvane.Modules;

namespace Corvane;

// What the factory has produced by now. No timer runs while the player is away:
// - The profile contains the state after the last request, "ready" and "start".
// - Collapse calculates the current state from it, without changing the profile.
// - Only requests may store the result, with CollapseAndApply. If reading the factory did, the profiles of client and server would differ.
public sealed partial class RecipeHostFactory
{
    // The state at the last call of Collapse. Ready and Start return it as it is. All other members that depend on the time call Collapse first.
    [NonSerialized] int collapseReady;
    [NonSerialized] Timestamp collapseStart;

    /// <summary>The number of products on the shelf at the last call of <see cref="Collapse"/>.</summary>
    public int Ready => collapseReady;

    /// <summary>The time at which the running recipe started, as of the last call of <see cref="Collapse"/>.</summary>
    public Timestamp Start => collapseStart;

    public override Timestamp FinishTime
    {
        get
        {
            Collapse();
            return FinishOf(collapseReady, collapseStart);
        }
    }

    public override IEnumerable<(RecipeData Recipe, Timestamp FinishTime)> RunningRecipes =>
        FinishTime is { IsActive: true } finish ? [(RecipeFromSlot(Ready)!, finish)] : [];

    /// <summary>Brings <see cref="Ready"/> and <see cref="Start"/> up to date, without changing the profile.</summary>
    public void Collapse()
    {
        int shelfSize = GetUpgradedStorageCount();
        collapseReady = ready;
        collapseStart = start;
        while (collapseReady < shelfSize && FinishOf(collapseReady, collapseStart) is { IsNull: false, Passed: true } finish)
        {
            collapseReady++;
            // The next recipe started at the moment when this one was finished.
            collapseStart = finish;
        }
    }

    /// <summary>Stores the current state in the profile. Also adds slots that the configuration has given the factory since.</summary>
    public void CollapseAndApply()
    {
        ResizeQueue(slotCount, GetUpgradedStorageCount());
        Collapse();
        ready = collapseReady;
        start = collapseStart;
    }

    public override bool IsFinishSlot(int slot)
    {
        Collapse();
        bool isOnShelf = slot < collapseReady;
        // While the shelf is full, production stops. But once the next recipe's usual time has passed, its product can be collected without payment.
        return isOnShelf || slot == collapseReady && FinishOf(slot, collapseStart) is { IsNull: false, Passed: true };
    }

    /// <summary>Returns the current number of products on the shelf.</summary>
    int CountReady()
    {
        Collapse();
        return collapseReady;
    }

    /// <summary>Returns the time at which the recipe at an index of the queue is finished, or null for a free slot.</summary>
    /// <remarks>Recipes that no longer exist are finished immediately. Otherwise they would block the factory forever.</remarks>
    /// <param name="index">The index in <see cref="queue"/>.</param>
    /// <param name="started">The time at which the recipe started.</param>
    Timestamp FinishOf(int index, Timestamp started)
    {
        if (!HasRecipe(queue.At(index)))
            return Timestamp.Null;
        return RecipeFromSlot(index) is { } recipe ? Recipes.InstanceReadonly.GetFinishTime(recipe, started) : started;
    }
}
