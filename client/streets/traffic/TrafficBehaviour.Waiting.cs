namespace Corvane.Streets;

// Decides in each frame whether the vehicle drives on or waits for an obstacle, which is ahead or at a crossroads.
// - Most vehicles wait, and disappear if that takes too long. Only in jams in front of a blocked road, they wait without a time limit.
// - The delivery scooter must be on time. It makes vehicles ahead disappear, pauses for others at crossroads only briefly, and skips the jams.
public partial class TrafficBehaviour
{
    /// <summary>The waiting time after which the vehicle disappears, in seconds.</summary>
    const float MAX_WAITING = 4;

    /// <summary>The waiting time after which the vehicle uses its horn, in seconds.</summary>
    const float HORN_WAITING = 2.5f;

    /// <summary>The longest pause of a vehicle without <see cref="CanWait"/>, in seconds.</summary>
    const float MAX_PAUSE = 1;

    /// <summary>The time for which the vehicle has been waiting for <see cref="waitingFor"/>, in seconds.</summary>
    float _waitingDuration;

    /// <summary>The vehicle for which this one has already paused for <see cref="MAX_PAUSE"/>. Ignored until it is no longer in the way.</summary>
    TrafficBehaviour? _ignored;

    public ITrafficObstacle? waitingFor { get; private set; }

    /// <summary>The position in the traffic jam: 1 for the first vehicle that waits. 0 if the vehicle isn't in a jam.</summary>
    public int InJamIndex { get; private set; }

    /// <summary>Whether the vehicle is in a jam that can last any time, such as one in front of a blocked road.</summary>
    public bool IsForceJam { get; private set; }

    /// <summary>Whether the vehicle waits for other vehicles until they have gone. False for scooters.</summary>
    protected virtual bool CanWait => true;

    /// <summary>Whether the vehicle skips jams with <see cref="ITrafficObstacle.IsForceJam"/>. True for the delivery scooter.</summary>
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
        bool isAhead = obstacle == ahead;
        if (obstacle == null)
            DriveOn();
        else if (SkipTrafficJams && obstacle.IsForceJam)
        {
            DriveOn();
            SkipJam();
        }
        else if (!CanWait && obstacle is TrafficBehaviour { IsForceJam: false } other)
            PauseFor(other, isAhead);
        else if (isAhead && obstacle is TrafficBehaviour { state: MoveState.Stopped })
            // The vehicle ahead has arrived or is disappearing, so this one disappears, too.
            StopMove().Forget();
        else
            WaitFor(obstacle);
    }

    /// <summary>Called in each frame in which the vehicle skips a jam because of <see cref="SkipTrafficJams"/>.</summary>
    protected virtual void SkipJam() { }

    void DriveOn()
    {
        IsForceJam = false;
        InJamIndex = 0;
        SetWaiting(null);
    }

    /// <summary>Pauses until another vehicle has gone, and ignores it after <see cref="MAX_PAUSE"/>. Makes it disappear if it is ahead.</summary>
    void PauseFor(TrafficBehaviour other, bool isAhead)
    {
        if (isAhead)
            other.StopMove().Forget();
        if (other == _ignored)
            return;
        if (other != waitingFor)
        {
            SetWaiting(other);
            return;
        }
        _waitingDuration += App.Clock.Delta;
        if (_waitingDuration > MAX_PAUSE)
            SetWaiting(null, ignored: other);
    }

    /// <summary>Waits until the obstacle has gone. If that takes too long, or if the jam is too long, the vehicle disappears.</summary>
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
        if (before < HORN_WAITING && _waitingDuration >= HORN_WAITING)
        {
            var horn = MoveType == MovableMoveType.Bicycle ? SoundConfig.C.bicycleWaits : SoundConfig.C.carWaits;
            horn.PlayEntityInDefault(this, isSingle: true, is3D: true);
        }
        bool isTooLong = _waitingDuration >= MAX_WAITING && !IsForceJam;
        if (isTooLong || InJamIndex > TrafficData.Instance.maxTrafficJamLenght)
            StopMove().Forget();
    }

    /// <summary>Pauses the movement because of an obstacle, or continues it if the obstacle is null.</summary>
    void SetWaiting(ITrafficObstacle? obstacle, TrafficBehaviour? ignored = null)
    {
        if (obstacle == null)
            MoveSequence?.Resume();
        else
            MoveSequence?.Pause();
        state = obstacle == null ? MoveState.Moving : MoveState.Waiting;
        waitingFor = obstacle;
        _waitingDuration = 0;
        _ignored = ignored;
    }
}
