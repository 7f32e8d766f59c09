using Corvane.Modules;

namespace Corvane;

/// <summary>Takes the fence from around the doghouse, which stands there since the scene began.</summary>
public class HideDoghouseConstructStepData : ScenarioStepData
{
    public override bool canTest => FarmDog.DoghouseSlot(PlayerCity.InstanceReadonly) is { Unlocked: true };
}
