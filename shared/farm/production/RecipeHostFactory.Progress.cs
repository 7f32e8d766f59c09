using Corvane.Modules;

namespace Corvane;

// What the factory has produced since the last request. No timer runs while the player is away: Collapse calculates it from the stored state
// ("ready" and "start"), and CollapseAndApply also stores the result.
public sealed partial class RecipeHostFactory
{
    // The current progress, as of the last call of Collapse. Except for Ready and Start, everything that depends on the time calls it first.
    [NonSerialized] int collapseReady;
    [NonSerialized] Timestamp collapseStart;

    // The next two change only when Collapse is called. The factory's screen compares them before and after a call, to notice finished products.

    /// <summary>The number of products on the shelf. Updated by <see cref="Collapse"/>.</summary>
    public int Ready => collapseReady;

    /// <summary>The time at which the running recipe started. Updated by <see cref="Collapse"/>.</summary>
    public Timestamp Start => collapseStart;

    public override Timestamp FinishTime
    {
        get
        {
            Collapse();
            return FinishOf(collapseReady, collapseStart);
        }
    }

    /// <summary>Brings <see cref="Ready"/> and <see cref="Start"/> up to date, without changing the profile.</summary>
    public void Collapse()
    {
        int shelf = GetUpgradedStorageCount();
        collapseReady = ready;
        collapseStart = start;
        while (collapseReady < shelf)
        {
            var finish = FinishOf(collapseReady, collapseStart);
            if (finish.IsNull || !finish.Passed)
                break;
            collapseReady++;
            // The next recipe started at the moment when this one was finished.
            collapseStart = finish;
        }
    }

    /// <summary>Adds slots that the configuration has given the factory since, and stores the current progress in the profile.</summary>
    public void CollapseAndApply()
    {
        // Only requests may add slots. If reading the factory did, the profiles of client and server would differ.
        ResizeQueue(slotCount, GetUpgradedStorageCount());
        Collapse();
        ready = collapseReady;
        start = collapseStart;
    }

    public override bool IsFinishSlot(int slot)
    {
        Collapse();
        if (slot != collapseReady)
            return slot < collapseReady;
        // If the shelf is full, a finished product stays in its queue slot.
        var finish = FinishOf(slot, collapseStart);
        return !finish.IsNull && finish.Passed;
    }

    /// <summary>Returns a copy of the factory's current state, for its panel.</summary>
    public RecipesHostFactorySnapState SnapState()
    {
        Collapse();
        var shelf = new IdRecipeData?[GetUpgradedStorageCount()];
        for (int i = 0; i < shelf.Length && i < collapseReady; i++)
            shelf[i] = Snap(i);
        var waiting = new IdRecipeData?[slotCount];
        for (int i = 0; i < waiting.Length; i++)
            waiting[i] = Snap(collapseReady + i);
        return new(shelf, waiting, canUpgrade: slotCount < MaxSlotCount);
    }

    /// <summary>Returns the current number of products on the shelf.</summary>
    int CountReady()
    {
        Collapse();
        return collapseReady;
    }

    IdRecipeData? Snap(int index) => queue.At(index) is { } entry ? new(entry.id, RecipeFromSlot(index)) : null;

    /// <summary>Returns the time at which the recipe at an index of the queue is finished, or null for a free slot.</summary>
    /// <remarks>Recipes that no longer exist are finished immediately. Otherwise they would block the factory forever.</remarks>
    Timestamp FinishOf(int index, Timestamp started)
    {
        if (!IsTaken(queue.At(index)))
            return Timestamp.Null;
        return RecipeFromSlot(index) is { } recipe ? Recipes.InstanceReadonly.GetFinishTime(recipe, started) : started;
    }
}
