using Corvane.Modules;

namespace Corvane;

/// <summary>Obstacles to be cleared, which may yield things.</summary>
public class ENodeClearObstacle : ENodeCondition, IExpeditionItemProducer
{
    public SceneIdRef[] obstacles = [];

    /// <summary>Any so many of them; 0 for all.</summary>
    public int requireCount;

    /// <summary>So many things are yielded by all clearings together; 0 for one by each.</summary>
    public int spreadCount;

    public ExpeditionItem? item;

    public int ActualCount => requireCount >= 1 ? requireCount : obstacles.Length;
    public override int Total => spreadCount >= 1 ? spreadCount : ActualCount;

    ExpeditionItem? IExpeditionItemProducer.ExpeditionItem => item;

    public IEnumerable<SceneIdRef> GetHintTargets() => obstacles;

    /// <summary>Never more than are needed.</summary>
    public int GetClearedCount()
    {
        var scenes = ExpeditionScenes.InstanceReadonly;
        int count = 0, most = ActualCount;
        foreach (var obstacle in obstacles)
            if (count < most && scenes.IsCleared(obstacle))
                count++;
        return count;
    }

    /// <summary>What so many clearings have yielded.</summary>
    public int GetSpreadCount(int clearedCount) => (int)((long)clearedCount * spreadCount / ActualCount);

    /// <summary>What the last clearing has yielded.</summary>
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
