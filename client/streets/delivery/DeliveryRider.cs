namespace Corvane.Streets;

/// <summary>Animates the scooter's rider while he isn't on the scooter. Between the trips, he stands in front of his house.</summary>
/// <param name="scooterHome">The position of the scooter at the order board.</param>
/// <param name="board">The order board, to which the rider walks after a trip.</param>
sealed class DeliveryRider(Vector3 scooterHome, SceneObject board)
{
    /// <summary>The animation that fades out the rider in front of his house, while he appears on the scooter.</summary>
    Tween? _leaving;

    /// <summary>Whether the rider is jumping off the scooter or walking to the order board.</summary>
    public bool IsGettingOff { get; private set; }

    /// <summary>The position at which the rider gets off, between the scooter and the order board.</summary>
    public Vector3 Ground => Vector3.Lerp(scooterHome, board.WorldPosition, .2f);

    /// <summary>The position at which the rider disappears, halfway to the order board.</summary>
    Vector3 End => Vector3.Lerp(scooterHome, board.WorldPosition, .5f);

    /// <summary>Hides the rider in front of his house, because he is on the scooter now.</summary>
    public void LeaveHome(MovableEntityBehaviour rider)
    {
        if (rider.Object.Active)
            _leaving = rider.PlayFadeAnim(fadeOut: true);
    }

    /// <summary>Makes the rider jump off the scooter, walk to the order board and disappear. Then moves him back to his house, still hidden.</summary>
    public async Task GetOff(MovableEntityBehaviour rider, VespaBehaviour scooter)
    {
        IsGettingOff = true;
        using var end = new Finally(() => IsGettingOff = false);
        // The rider may still be fading out in front of his house. That would also hide him at the scooter.
        _leaving?.Complete();
        Vector3 home = rider.Object.WorldPosition, ground = Ground;
        await JumpOff(rider, scooter, ground);
        if (!rider.IsDestroyed)
            await rider.MovePathFadeOut([ground, End]);
        if (rider.IsDestroyed)
            return;
        rider.Object.WorldPosition = home;
        (rider as CitizenBehaviour)?.LookAtViewer();
    }

    async Task JumpOff(MovableEntityBehaviour rider, VespaBehaviour scooter, Vector3 ground)
    {
        const float SeatHeight = .2f, JumpHeight = .3f, Duration = .35f;
        Vector3 seat = scooterHome + new Vector3(0, SeatHeight, 0), size = rider.Object.Scale;
        rider.Object.Active = true;
        await rider.Animate(0, 1, Duration, progress =>
        {
            rider.Object.WorldPosition = Vector3.Lerp(seat, ground, progress) + new Vector3(0, JumpHeight * MathF.Sin(progress * MathF.PI), 0);
            // On the scooter, the rider has the scooter's scale, which is smaller.
            rider.Object.Scale = Vector3.Lerp(scooter.Object.Scale, size, progress);
        }, Ease.Linear).Ended;
    }
}
