using Corvane.Modules;

namespace Corvane;

/// <summary>A goal that is reached when the player has cleared certain obstacles. The obstacles can yield items for other goals.</summary>
public class ENodeClearObstacle : ENodeCondition, IExpeditionItemProducer
{
    public SceneIdRef[] obstacles = [];

    /// <summary>The number of obstacles that the player must clear, or 0 for all of them.</summary>
    public int requireCount;

    /// <summary>The number of items that the required obstacles yield together, or 0 if each of them yields one item.</summary>
    public int spreadCount;

    public ExpeditionItem? item;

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

    /// <summary>Returns the number of items that the last cleared obstacle has yielded. Valid only directly after that obstacle was cleared.</summary>
    public int GetDropAmount()
    {
        if (spreadCount < 1)
            return 1;
        int cleared = GetClearedCount();
        return GetSpreadCount(cleared) - GetSpreadCount(cleared - 1);
    }

    public override int GetProgress(ExpeditionNodeProgress? progress) => spreadCount >= 1 ? GetSpreadCount(GetClearedCount()) : GetClearedCount();

    public override IModulesSubscriber AddSubscribers(IModulesSubscriber subscriber) => subscriber.To<ExpeditionScenes>();

    public override bool Validate(out string? error) =>
        obstacles.Length == 0 ? Fail("Не указаны обстаклы", out error)
        : obstacles.Any(obstacle => obstacle.Empty) ? Fail("Битые ссылки", out error)
        : requireCount >= obstacles.Length ? Fail("requireCount должен быть меньше чем список", out error)
        : spreadCount != 0 && spreadCount <= obstacles.Length ? Fail("spreadCount должен быть больше чем список (или 0)", out error)
        : base.Validate(out error);
}
