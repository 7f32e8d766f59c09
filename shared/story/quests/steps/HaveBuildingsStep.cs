using Corvane.Modules;

namespace Corvane;

/// <summary>A task to own a number of buildings or decorations of one kind on the farm.</summary>
public class HaveBuildingsStep : LevelDependencyQuestStep
{
    public PlayerEntityData? playerEntity;

    public override bool CanForceReachTargetValue => false;
    public override Type ModuleType => typeof(PlayerMap);

    public override float GetProgress(QuestStepProgress progress) =>
        PlayerMap.InstanceReadonly.objects.GetAllEntityById(playerEntity).Count(pair => pair.Value is not PlayerBuilding { IsBuilt: false });
}
