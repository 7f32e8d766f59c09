using Corvane.Farm;

namespace Corvane.Gui.Farm;

/// <summary>Uses a tool on one building after the other. The next one has to wait, because the player may be asked about missing items.</summary>
/// <param name="applied">Called after each attempt, with true if it was successful.</param>
/// <param name="before">The previous queue, or null. Its remaining buildings come first.</param>
sealed class ToolQueue<T>(IFarmProductionTool tool, Action<bool> applied, ToolQueue<T>? before) where T : ProductionEntityBehaviour
{
    /// <summary>The use of the tool on the last building in the queue.</summary>
    Task _last = before?._last ?? Task.CompletedTask;

    /// <summary>The number of times that the tool has failed. When it increases, buildings that are still waiting for the tool are skipped.</summary>
    int _refusals;

    public void Add(T entity)
    {
        _last = Apply(_last, entity);
        _last.Forget();
    }

    async Task Apply(Task previous, T entity)
    {
        using var busy = entity.Lock();
        int refusals = _refusals;
        await previous.Settled();
        // Skips this building if the tool has failed on an earlier one. Otherwise, the player would be asked about missing items at each building.
        if (entity.IsDestroyed || refusals != _refusals)
            return;
        bool result = await tool.Apply(entity, slotId: 0);
        if (!result && !entity.IsDestroyed && tool.Suits(entity))
            _refusals++;
        if (!entity.IsDestroyed)
            entity.SetOutline(false);
        applied(result);
    }
}
