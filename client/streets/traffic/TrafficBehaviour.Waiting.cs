namespace Corvane.Streets;

// Decides in each frame whether the vehicle drives on or waits for an obstacle, and when it has waited too long. The other part moves the vehicle.
public partial class TrafficBehaviour
{
    /// <summary>The waiting time after which the vehicle disappears, in seconds.</summary>
    const float MAX_WAITING = 4;

    /// <summary>The waiting time after which the vehicle uses its horn, in seconds.</summary>
    const float UntilHorn = 2.5f;

    /// <summary>The time for which the vehicle has been waiting for <see cref="waitingFor"/>, in seconds.</summary>
    float _waitingDuration;

    /// <summary>The vehicle for which <see cref="Push"/> has finished waiting and won't wait again, or null.</summary>
    TrafficBehaviour? _passed;

    public ITrafficObstacle? waitingFor { get; private set; }

    /// <summary>The position in the traffic jam: 1 for the first vehicle that waits. 0 if the vehicle isn't in a jam.</summary>
    public int InJamIndex { get; private set; }

    /// <summary>Whether the vehicle is in a jam that can last any time, such as one in front of a roadblock.</summary>
    public bool IsForceJam { get; private set; }

    /// <summary>Whether the vehicle waits for other vehicles. Only scooters don't, because they must be on time: they make those ahead disappear.</summary>
    protected virtual bool CanWait => true;

    /// <summary>Whether the vehicle ignores obstacles with <see cref="ITrafficObstacle.IsForceJam"/>, for which others wait without a time limit.</summary>
    protected virtual bool SkipTrafficJams => false;

    public virtual void Update()
    {
        if (state == MoveState.Stopped || _isPausedForScenario)
            return;
        var ahead = GetObstacleOnPath();
        // Two vehicles must never wait for each other.
        if (ahead is TrafficBehaviour first && first.waitingFor == this)
            ahead = null;
        var obstacle = GameSceneTraffic.Get(Scene) is { } traffic ? traffic.RegulateCrossroads(this, ahead) : ahead;
        if (obstacle == null || obstacle.IsForceJam && SkipTrafficJams)
            DriveOn(obstacle);
        else if (obstacle is TrafficBehaviour other && !obstacle.IsForceJam && !CanWait)
            Push(other, isAhead: obstacle == ahead);
        else if (obstacle == ahead && obstacle is TrafficBehaviour { state: MoveState.Stopped })
            // The vehicle ahead has waited too long and is disappearing. Those directly behind it do the same.
            StopMove().Forget();
        else
            WaitFor(obstacle);
    }

    /// <summary>Called in each frame in which the vehicle ignores an obstacle because of <see cref="SkipTrafficJams"/>.</summary>
    protected virtual void SkipJam() { }

    /// <summary>Replaces <see cref="WaitFor"/> if <see cref="CanWait"/> is false: makes a vehicle disappear if it is directly ahead.</summary>
    /// <remarks>This takes a moment, and so does leaving a crossroads. This vehicle pauses in the meantime, but never for more than a second.</remarks>
    void Push(TrafficBehaviour other, bool isAhead)
    {
        const float Patience = 1;
        if (isAhead)
            other.StopMove().Forget();
        if (other == _passed)
            return;
        if (other != waitingFor)
        {
            SetWaiting(other);
            return;
        }
        _waitingDuration += App.Clock.Delta;
        if (_waitingDuration <= Patience)
            return;
        SetWaiting(null);
        _passed = other;
    }

    /// <summary>Continues if the vehicle was waiting. It can skip an obstacle because of <see cref="SkipTrafficJams"/>.</summary>
    void DriveOn(ITrafficObstacle? skipped)
    {
        IsForceJam = false;
        InJamIndex = 0;
        _passed = null;
        if (state == MoveState.Waiting)
            SetWaiting(null);
        if (skipped != null)
            SkipJam();
    }

    /// <summary>Pauses the vehicle until the obstacle has gone. If that takes too long, the vehicle disappears.</summary>
    void WaitFor(ITrafficObstacle obstacle)
    {
        IsForceJam = obstacle.IsForceJam;
        InJamIndex = obstacle.InJamIndex + 1;
        if (obstacle != waitingFor)
        {
            SetWaiting(obstacle);
            return;
        }
        float before = _waitingDuration;
        _waitingDuration += App.Clock.Delta;
        if (before < UntilHorn && _waitingDuration >= UntilHorn)
        {
            var horn = MoveType == MovableMoveType.Bicycle ? SoundConfig.C.bicycleWaits : SoundConfig.C.carWaits;
            horn.PlayEntityInDefault(this, isSingle: true, is3D: true);
        }
        bool isTooLong = _waitingDuration >= MAX_WAITING && !IsForceJam;
        if (isTooLong || InJamIndex > TrafficData.Instance.maxTrafficJamLenght)
            StopMove().Forget();
    }

    /// <summary>Pauses the movement because of an obstacle, or continues it if the obstacle is null.</summary>
    void SetWaiting(ITrafficObstacle? obstacle)
    {
        if (obstacle == null)
            MoveSequence?.Resume();
        else
            MoveSequence?.Pause();
        state = obstacle == null ? MoveState.Moving : MoveState.Waiting;
        waitingFor = obstacle;
        _waitingDuration = 0;
        _passed = null;
    }
}
