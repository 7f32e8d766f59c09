namespace Corvane.Streets;

// What is on the scooter during a trip: the rider, who is a part of its model, and the package. Between two trips, the rider can get on to greet the player.
public sealed partial class VespaBehaviour
{
    /// <summary>The animations of the rider, and of the balloons on the package. In Delivered, the rider waves at the customer. Stop removes him.</summary>
    public enum AnimType { Wave, Drive, LookBack, Delivered, Stop }

    const string RiderModel = "ted";

    /// <summary>The time for which the rider looks back, in seconds.</summary>
    const float LookBackDuration = 1.2f;

    readonly VehicleRider _rider;

    public VespaBehaviour() => _rider = new(this);

    /// <summary>Whether the rider is waving on the scooter, without an order to deliver.</summary>
    public bool IsGreeting { get; private set; }

    VespaEntityView? VespaView => View.Alive() as VespaEntityView;

    /// <summary>Shows the rider waving on the scooter, until he leaves with an order or gets off.</summary>
    public async Task PlayGreeting()
    {
        IsGreeting = true;
        await _rider.Add(RiderModel);
        // While the model was loading, the rider may have got off or left with an order.
        if (IsGreeting)
            PlayAnim(AnimType.Wave);
        else if (State == DeliveryState.Waiting)
            _rider.Remove();
    }

    public void EndGreeting()
    {
        IsGreeting = false;
        PlayAnim(AnimType.Stop);
    }

    /// <summary>Makes the rider look back after a delay in seconds, if he is still driving then.</summary>
    async Task LookBack(float delay)
    {
        await delay;
        bool isDriving = State is DeliveryState.MoveTo or DeliveryState.MoveBack;
        if (isDriving && !_forceComplete && !IsDestroyed)
            PlayAnim(AnimType.LookBack);
    }

    /// <summary>Removes the package, and turns the scooter to its usual direction. The animation at the end also removes the rider.</summary>
    async Task SetStopAnim()
    {
        VespaView?.SetBoxActive(false).Forget();
        await Object.TurnTo(IdleRotation, _forceComplete ? 0 : .5f).Ended;
        if (!IsDestroyed)
            PlayAnim(AnimType.Stop);
    }

    void PlayPackageAnim() => VespaView?.DropBox(Object).Forget();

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
