using Corvane.Modules;

namespace Corvane;

/// <summary>A task to have a certain number of decorations in the town.</summary>
public class HaveCityDecoractionsStep : SimpleQuestStep
{
    /// <summary>The target that the player sees. If the task requires 10 decorations and this is 2, the first 8 don't count as progress.</summary>
    public int maxElement = 1;

    public override bool CanForceReachTargetValue => false;
    public override Type ModuleType => typeof(PlayerCity);

    int StartCount => (int)Math.Max(value - Math.Max(maxElement, 1), 0);

    public override float GetTargetValue(QuestStepProgress progress) => Math.Max(value - StartCount, 0);

    public override float GetProgress(QuestStepProgress progress) => Math.Max(CountBuilt() - StartCount, 0);

    /// <summary>Returns the number of decorations that the player has built, without those that exist from the start.</summary>
    static int CountBuilt() => PlayerCity.InstanceReadonly.slots.Values
        .Count(slot => slot is PlayerCitySlotDecoration { isBuilt: true, SceneData.initialLevel: 0 });
}
