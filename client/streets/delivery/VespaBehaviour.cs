using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>The scooter that delivers completed orders. Other vehicles give way to it. A click on it opens the order board.</summary>
/// <remarks>The other parts contain its trips, how it skips part of a path if time is short, and the rider on it.</remarks>
public sealed partial class VespaBehaviour : TrafficBehaviour
{
    /// <summary>The rotation of the scooter at the order board, between the trips.</summary>
    static readonly Quaternion IdleRotation = Rotation.FromDegrees(0, -135, 0);

    /// <summary>Makes the scooter clickable. Other vehicles aren't.</summary>
    public override int tapPriority => 0;

    // The scooter must be on time. So it makes vehicles ahead disappear instead of waiting for them, and skips traffic jams with SkipJam.
    protected override bool CanWait => false;
    protected override bool SkipTrafficJams => true;

    // Other vehicles bounce a little while they drive.
    protected override bool PulseEnabled => false;

    protected override void OnCreate()
    {
        base.OnCreate();
        Object.WorldRotation = IdleRotation;
    }

    protected override EntityView CreateView(SceneObject model) => new VespaEntityView(model);

    protected override Task OnSpawn()
    {
        OwnWhileSpawned(EventManager.Instance.AddHandler<Scenario.Changed>(change => OnScenarioChanged(change.scenario)));
        return base.OnSpawn();
    }

    protected override Task OnTap()
    {
        ScreenController.Screen<OrderBoardScreen>().Show().Forget();
        return base.OnTap();
    }

    /// <summary>Hides the scooter in front of a blocked road, and shows it again at the end of its path.</summary>
    protected override void SkipJam()
    {
        if (state != MoveState.Stopped && MoveSequence is { } move)
            JumpToEnd(move).Forget();
    }

    async Task JumpToEnd(Tween move)
    {
        state = MoveState.Stopped;
        move.Pause();
        // The scooter reappears when it would have arrived, or immediately if the trip is ended early. Disappearing and appearing take part of that time.
        float hiddenTime = move.Duration - move.Elapsed - 2 * FADE_DURATION;
        await PlayFadeAnim(fadeOut: true).Ended;
        await Await.While(() => move.IsRunning, hiddenTime);
        move.Complete();
        if (!IsDestroyed)
            PlayFadeAnim(fadeOut: false);
    }

    /// <summary>Hides the scooter during scenarios in which its rider, Ted, appears.</summary>
    void OnScenarioChanged(Scenario scene)
    {
        if (scene.HasCharacter(GlobalConfigs.Instance.characters.ted))
            SetVisible(!scene.IsActive);
    }
}
