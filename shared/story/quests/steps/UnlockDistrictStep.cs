using Corvane.Modules;

namespace Corvane;

/// <summary>A task to unlock a district of the town.</summary>
public class UnlockDistrictStep : QuestStep
{
    /// <summary>The index of the district.</summary>
    public int district;

    public override bool CanForceReachTargetValue => false;

    public override float GetTargetValue(QuestStepProgress progress) => 1;

    public override float GetProgress(QuestStepProgress progress) => PlayerCity.InstanceReadonly.lastDistrict >= district ? 1 : 0;
}
