using Corvane.Modules;

namespace Corvane;

/// <summary>Open a district of the city.</summary>
public class UnlockDistrictStep : QuestStep
{
    /// <summary>The district's number.</summary>
    public int district;

    public override bool CanForceReachTargetValue => false;

    public override float GetTargetValue(QuestStepProgress progress) => 1;

    public override float GetProgress(QuestStepProgress progress) => PlayerCity.InstanceReadonly.lastDistrict >= district ? 1 : 0;
}
