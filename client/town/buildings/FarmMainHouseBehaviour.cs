using Corvane.World;

namespace Corvane.Town;

/// <summary>The farmhouse. The eyes of the dog are visible in a window while the player waits for the dog.</summary>
public sealed class FarmMainHouseBehaviour : CityBuildingBehaviour
{
    bool _isDogAwaited;

    public string UnlockingDogStateName { get; init; } = "Idle_with_Eyes";

    public string DefaultStateName { get; init; } = "idle";

    protected override string UsualState => _isDogAwaited ? UnlockingDogStateName : DefaultStateName;

    /// <summary>Shows or hides the eyes of the dog in a window. They announce the dog before it arrives.</summary>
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
