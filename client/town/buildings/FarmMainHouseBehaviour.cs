using Corvane.World;

namespace Corvane.Town;

/// <summary>The house of the farm. From its windows one can watch the dog.</summary>
public sealed class FarmMainHouseBehaviour : CityBuildingBehaviour
{
    public string UnlockingDogStateName { get; init; } = "Idle_with_Eyes";

    public string DefaultStateName { get; init; } = "Idle";

    /// <summary>Somebody looks out of it while the dog comes.</summary>
    public void EnableUnlockingDogAnimState(bool enabled)
    {
        if (View.Alive()?.Object is not { } house || house.GetBelow<IAnimation>() is not { } animation)
            return;
        house.GetBelow<ScreenOffAnimationsSwitcher>()?.SetOffScreenAnimEnabled(!enabled);
        animation.Play(enabled ? UnlockingDogStateName : DefaultStateName, 0, null, 1);
    }
}
