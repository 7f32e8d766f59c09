using Corvane.Modules;

namespace Corvane;

/// <summary>A goal that is reached when the player has cleared certain obstacles. The obstacles can yield items for other goals.</summary>
/// <remarks>
/// Usually, each obstacle yields one item, and the progress is the number of cleared obstacles. With <see cref="spreadCount"/>, it is the number of items.
/// For example, if 4 obstacles are required and yield 10 items, the player gets 2, 3, 2 and 3 of them.
/// </remarks>
public class ENodeClearObstacle : ENodeCondition, IExpeditionItemProducer
{
    public SceneIdRef[] obstacles = [];

    /// <summary>The number of obstacles that the player must clear, or 0 for all of them.</summary>
    public int requireCount;

    /// <summary>The number of items that the required obstacles yield together, or 0 if each of them yields one.</summary>
    public int spreadCount;

    public ExpeditionItem? item;

    /// <summary>The number of obstacles that the player must clear.</summary>
    public int ActualCount => requireCount >= 1 ? requireCount : obstacles.Length;
    public override int Total => spreadCount >= 1 ? spreadCount : ActualCount;

    ExpeditionItem? IExpeditionItemProducer.ExpeditionItem => item;

    public IEnumerable<SceneIdRef> GetHintTargets() => obstacles;

    /// <summary>Returns how many of the obstacles are cleared. The result is at most the required number.</summary>
    public int GetClearedCount()
    {
        var scenes = ExpeditionScenes.InstanceReadonly;
        int count = 0, most = ActualCount;
        foreach (var obstacle in obstacles)
            if (count < most && scenes.IsCleared(obstacle))
                count++;
        return count;
    }

    /// <summary>Returns the number of items that the player has got after clearing a number of obstacles.</summary>
    public int GetSpreadCount(int clearedCount) => (int)((long)clearedCount * spreadCount / ActualCount);

    /// <summary>Returns the number of items that the last cleared obstacle has yielded.</summary>
    /// <remarks>Call this method directly after an obstacle was cleared, and only if the goal wasn't reached before: further obstacles yield nothing.</remarks>
    public int GetDropAmount()
    {
        if (spreadCount < 1)
            return 1;
        int cleared = GetClearedCount();
        return GetSpreadCount(cleared) - GetSpreadCount(cleared - 1);
    }

    public override int GetProgress(ExpeditionNodeProgress? progress) => spreadCount >= 1 ? GetSpreadCount(GetClearedCount()) : GetClearedCount();

    public override IModulesSubscriber AddSubscribers(IModulesSubscriber subscriber) => subscriber.To<ExpeditionScenes>();

    /// <inheritdoc/>
    /// <remarks>The errors are for the game's designers, whose language is Russian.</remarks>
    public override bool Validate(out string? error)
    {
        if (obstacles.Length == 0)
            return Fail("Не указаны обстаклы", out error); // "There are no obstacles."
        if (obstacles.Any(obstacle => obstacle.Empty))
            return Fail("Битые ссылки", out error); // "Broken references"
        if (requireCount >= obstacles.Length)
            return Fail("requireCount должен быть меньше чем список", out error); // "… must be less than the list"
        if (spreadCount != 0 && spreadCount <= obstacles.Length)
            return Fail("spreadCount должен быть больше чем список (или 0)", out error); // "… must be more than the list (or 0)"
        return base.Validate(out error);
    }
}
