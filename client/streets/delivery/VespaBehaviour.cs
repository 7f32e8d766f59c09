using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>The scooter that delivers completed orders. Other vehicles give way to it. A click on it opens the order board.</summary>
/// <remarks>Two other parts contain the trips, and the way along a <see cref="ShortPath"/> if there isn't enough time for the whole path.</remarks>
public sealed partial class VespaBehaviour : TrafficBehaviour
{
    /// <summary>The animations of the rider, and of the balloons on the package.</summary>
    public enum AnimType
    {
        Wave,
        Drive,
        LookBack,

        /// <summary>The rider hands over the goods.</summary>
        Delivered,

        /// <summary>The rider gets off the scooter.</summary>
        Stop,
    }

    static readonly Quaternion IdleRotation = Rotation.FromDegrees(0, -135, 0);

    readonly VehicleRider _rider;

    public VespaBehaviour() => _rider = new(this);

    public override int tapPriority => 0;

    VespaEntityView? VespaView => View.Alive() as VespaEntityView;

    protected override bool CanWait => false;

    protected override bool PulseEnabled => false;

    protected override bool SkipTrafficJams => true;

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

    protected override void OnDespawn()
    {
        base.OnDespawn();
        _shortPathDelayAwaitable?.ForceComplete();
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
            Skip(move).Forget();

        async Task Skip(Tween move)
        {
            state = MoveState.Stopped;
            move.Pause();
            await PlayFadeAnim(fadeOut: true).Ended;
            // The scooter reappears when it would have arrived, or immediately if the trip is ended early.
            await Await.While(() => move.IsRunning, move.Duration - move.Elapsed - 2 * FADE_DURATION);
            move.Complete();
            if (!IsDestroyed)
                PlayFadeAnim(fadeOut: false);
        }
    }

    /// <summary>Hides the scooter during scenarios in which its rider appears.</summary>
    void OnScenarioChanged(Scenario scene)
    {
        if (scene.HasCharacter(GlobalConfigs.Instance.characters.ted))
            SetVisible(!scene.IsActive);
    }

    void PlayRide() => SoundConfig.C.scooterRide.PlayEntityInDefault(this, is3D: true);

    void PlayAnim(AnimType type)
    {
        VespaView?.PlayBalloonsAnim(type);
        if (type == AnimType.Stop)
            _rider.Remove();
        else
            // The rider waves both to greet the player and when he hands over the goods.
            _rider.Play(type switch { AnimType.Drive => "drive", AnimType.LookBack => "lookBack", _ => "greeting" });
    }
}
