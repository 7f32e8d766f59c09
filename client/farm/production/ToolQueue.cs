using Corvane.Farm;

namespace Corvane.Gui.Farm;

/// <summary>Uses a tool on one building after the other. The next one has to wait, because the player may be asked about missing items.</summary>
/// <remarks>If the tool fails, the buildings that are waiting then are skipped. Otherwise, the question would be repeated for each.</remarks>
/// <param name="applied">Called after each attempt, with the tool's result. It can be false even after a success, such as removing a tree.</param>
/// <param name="before">The queue from the last time that the player took a tool, or null. Its buildings come first, but its failures don't count.</param>
sealed class ToolQueue<T>(IFarmProductionTool tool, Action<bool> applied, ToolQueue<T>? before) where T : ProductionEntityBehaviour
{
    /// <summary>The use of the tool on the last building in the queue.</summary>
    Task _last = before?._last ?? Task.CompletedTask;

    /// <summary>How often the tool has failed. If the number rises while a building is waiting, the building is skipped.</summary>
    int _failures;

    public void Add(T entity)
    {
        _last = Apply(_last, entity);
        _last.Forget();
    }

    async Task Apply(Task previous, T entity)
    {
        // The building ignores clicks until the tool has been used.
        using var busy = entity.Lock();
        int failuresBefore = _failures;
        await previous.Settled();
        if (entity.IsDestroyed || _failures != failuresBefore)
            return;
        bool isSuccess = await tool.Apply(entity, slotId: 0);
        // The result is also false if the player has released the tool meanwhile. If it was used nevertheless, the building no longer needs it.
        if (!isSuccess && !entity.IsDestroyed && tool.Suits(entity))
            _failures++;
        if (!entity.IsDestroyed)
            entity.SetOutline(false);
        applied(isSuccess);
    }
}
