using Corvane.World;

namespace Corvane.Town;

/// <summary>The house of the farm. From its windows one can watch the dog.</summary>
public sealed class FarmMainHouseBehaviour : CityBuildingBehaviour
{
    bool _isDogAwaited;

    public string UnlockingDogStateName { get; init; } = "Idle_with_Eyes";

    public string DefaultStateName { get; init; } = "idle";

    protected override string UsualState => _isDogAwaited ? UnlockingDogStateName : DefaultStateName;

    /// <summary>Somebody looks out of it while the dog comes.</summary>
    public void EnableUnlockingDogAnimState(bool enabled)
    {
        _isDogAwaited = enabled;
        ShowWatcher();
    }

    protected override void OnReplaceView()
    {
        base.OnReplaceView();
        ShowWatcher();
    }

    void ShowWatcher()
    {
        if (View.Alive()?.Object is not { } house || house.GetBelow<IAnimation>() is not { } animation)
            return;
        house.GetBelow<ScreenOffAnimationsSwitcher>()?.SetOffScreenAnimEnabled(!_isDogAwaited);
        animation.Play(UsualState, 0, null, 1);
    }
}
