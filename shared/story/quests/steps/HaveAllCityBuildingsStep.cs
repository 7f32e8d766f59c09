using Corvane.Modules;

namespace Corvane;

/// <summary>A task to raise the buildings on several lots in the town to a certain level.</summary>
public class HaveAllCityBuildingsStep : QuestStep
{
    public SlotData[] slots = [];
    public int requiredLevel;

    public override bool CanForceReachTargetValue => false;
    public override Type ModuleType => typeof(PlayerCity);

    public override float GetTargetValue(QuestStepProgress progress) => slots.Length;

    public override float GetProgress(QuestStepProgress progress) => slots.Count(IsReached);

    public bool IsReached(SlotData slot) =>
        PlayerCity.InstanceReadonly.slots[slot.sceneId] is PlayerCitySlotBuilding building && building.level >= requiredLevel;

    public class SlotData
    {
        public SceneId sceneId;
    }
}
