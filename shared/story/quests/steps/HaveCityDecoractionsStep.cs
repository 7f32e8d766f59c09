using Corvane.Modules;

namespace Corvane;

/// <summary>Have so many decorations in the city.</summary>
public class HaveCityDecoractionsStep : SimpleQuestStep
{
    /// <summary>The last ones that the task counts.</summary>
    public int maxElement = 1;

    public override bool CanForceReachTargetValue => false;
    public override Type ModuleType => typeof(PlayerCity);

    int StartCount => (int)Math.Max(value - Math.Max(maxElement, 1), 0);

    public override float GetTargetValue(QuestStepProgress progress) => Math.Max(value - StartCount, 0);

    public override float GetProgress(QuestStepProgress progress) => Math.Max(CountBuilt() - StartCount, 0);

    /// <summary>Those that were there from the start aren't the player's.</summary>
    static int CountBuilt() => PlayerCity.InstanceReadonly.slots.Values
        .Count(slot => slot is PlayerCitySlotDecoration { isBuilt: true, SceneData.initialLevel: 0 });
}
