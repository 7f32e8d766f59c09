using Corvane.Modules;

namespace Corvane;

/// <summary>A building or decoration on the farm, with the progress of its construction.</summary>
public sealed class PlayerBuilding : PlayerEntity
{
    /// <summary>The construction step: a negative number during construction, 0 or more once the building is finished.</summary>
    public int step { get; internal set; }

    /// <summary>The end of the current construction step, or null if none is running.</summary>
    public Timestamp stepTime { get; internal set; }

    public Duration buildDuration { get; internal set; }

    public bool IsBuilt => step >= 0;

    public bool BuildInProgress => !stepTime.IsNull;

    public override void Spawn(SceneId sceneId, EntityPerInstanceData? instanceData, bool spawnBuilt)
    {
        if (spawnBuilt)
            return;
        step = -1;
        TryStartBuildTimer(instanceData);
    }

    /// <summary>Finishes a construction step whose time has passed, and starts the next one if there is one.</summary>
    public void Build(EntityPerInstanceData? instanceData)
    {
        if (!BuildInProgress)
        {
            TryStartBuildTimer(instanceData);
            return;
        }
        if (!stepTime.Passed)
            RequestBase.Fail("Building not ready");

        step++;
        if (instanceData?.finishBuildingReward is { Length: > 0 } reward)
            Inventory.Instance.Award(reward, checkStorage: false, new TransactionInfo(TransactionSource.FarmBuildingBuild, id, step));
        if (IsBuilt)
        {
            stepTime = Timestamp.Null;
            buildDuration = Duration.Zero;
        }
        else
        {
            TryStartBuildTimer(instanceData);
        }
    }

    public void SpeedupBuild(int cash)
    {
        if (!SharedUtils.TrySpeedup(stepTime, cash, new TransactionInfo(TransactionSource.FarmBuildingSpeedup, id, step)))
            RequestBase.Fail("Not enough cash to speed up");
        stepTime = Timestamp.Now;
    }

    void TryStartBuildTimer(EntityPerInstanceData? instanceData)
    {
        int seconds = Perks.ApplyPerk(PerkType.BuildDuration, instanceData?.buildDuration.value ?? 0);
        buildDuration = Duration.Seconds(Math.Max(seconds, 0));
        stepTime = Timestamp.Now + buildDuration;
    }
}
