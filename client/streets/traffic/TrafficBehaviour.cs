using Corvane.Story;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>A vehicle that waits for obstacles ahead. If it has to wait too long, it disappears.</summary>
/// <remarks>This part starts and ends the vehicle's trips. The others detect obstacles, and decide what to do about them.</remarks>
public partial class TrafficBehaviour : MovableEntityBehaviour, ITrafficObstacle, IUpdate
{
    public enum MoveState
    {
        /// <summary>The vehicle has arrived, or it is disappearing.</summary>
        Stopped,
        Moving,
        Waiting,
    }

    /// <summary>Whether the vehicle is hidden and paused because of a scenario. Its <see cref="state"/> stays the same.</summary>
    bool _isPausedForScenario;

    Tween? _pulseTween, _pauseFade;

    public MoveState state { get; protected set; }

    /// <summary>Makes vehicles ignore clicks, so that the player can click what is behind them.</summary>
    public override int tapPriority => IDefaultTapHandler.Untappable;

    /// <summary>Whether the vehicle bounces a little while it moves.</summary>
    protected virtual bool PulseEnabled => true;

    /// <summary>Makes the vehicle disappear in a cloud of dust, and ends its movement.</summary>
    public async Task StopMove()
    {
        if (state == MoveState.Stopped)
            return;
        state = MoveState.Stopped;
        waitingFor = null;
        var move = MoveSequence;
        move?.Pause();
        if (Object.Active && View.Alive() is { } seen)
            Puff.Cover(Object.Parent!, seen).Forget();
        await PlayFadeAnim(fadeOut: true).Ended;
        move?.Kill();
    }

    protected override void OnCreate() =>
        Own(EventManager.Instance.AddHandler<Scenario.Changed>(_ => PauseForScenario(Scenario.IsLetterboxActive)));

    protected override void OnMoveStart()
    {
        base.OnMoveStart();
        state = MoveState.Moving;
        View.Alive()?.Model.PlayAnim("drive");
        // The view pulses instead of the entity, because the entity's own scale determines the size of the vehicle.
        if (!PulseEnabled || View.Alive() is not { } view)
            return;
        view.Object.Scale = Vector3.One;
        _pulseTween = view.Object.ScaleTo(new Vector3(1, 1.05f, 1), .2f, Ease.Linear).Repeat(backAndForth: true);
    }

    protected override void OnMoveComplete()
    {
        base.OnMoveComplete();
        state = MoveState.Stopped;
        waitingFor = null;
        _pulseTween?.Kill();
    }

    /// <summary>Hides and pauses the vehicle while a scenario is running. Afterwards, it continues from the same position.</summary>
    void PauseForScenario(bool isRunning)
    {
        if (isRunning == _isPausedForScenario || isRunning && state == MoveState.Stopped)
            return;
        _isPausedForScenario = isRunning;
        // Afterwards, a vehicle that was waiting for an obstacle goes on waiting. One whose trip was ended in the meantime only appears again.
        if (isRunning)
            MoveSequence?.Pause();
        else if (state == MoveState.Moving)
            MoveSequence?.Resume();
        _pauseFade?.Kill();
        _pauseFade = PlayFadeAnim(fadeOut: isRunning);
    }
}
