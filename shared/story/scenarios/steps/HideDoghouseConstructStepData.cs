using Corvane.Modules;

namespace Corvane;

/// <summary>Removes the construction site around the doghouse. It is shown from the start of the scenario until this step.</summary>
public class HideDoghouseConstructStepData : ScenarioStepData
{
    public override bool canTest => FarmDog.DoghouseSlot(PlayerCity.InstanceReadonly) is { Unlocked: true };
}
