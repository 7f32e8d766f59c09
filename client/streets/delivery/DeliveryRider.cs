namespace Corvane.Streets;

/// <summary>The scooter's rider while he isn't on the scooter. Between the trips, he stands in front of the barn.</summary>
/// <remarks>On the scooter, he is a part of its model. Then the person in the town is hidden.</remarks>
/// <param name="scooterHome">The position of the scooter at the order board.</param>
/// <param name="board">The order board, to which the rider walks after a trip.</param>
sealed class DeliveryRider(GameSceneMovables movables, Vector3 scooterHome, SceneObject board)
{
    /// <summary>The rider as a person in the town. Null before he first gets on the scooter, or if he didn't live there yet.</summary>
    CharacterBehaviour? _person;

    /// <summary>The animation that fades out the person in front of the barn, while he appears on the scooter.</summary>
    Tween? _leaving;

    /// <summary>Whether the rider is on the scooter. The next trip can begin before he has finished getting off.</summary>
    bool _isRiding;

    /// <summary>Whether the rider is jumping off the scooter or walking to the order board.</summary>
    public bool IsGettingOff { get; private set; }

    /// <summary>The position at which the rider gets off, near the scooter.</summary>
    public Vector3 Ground => OnWayToBoard(.2f);

    /// <summary>Hides the person in front of the barn, because he is on the scooter now.</summary>
    public void GetOn()
    {
        _isRiding = true;
        _person = movables.GetEntity(GlobalConfigs.Instance.characters.ted) as CharacterBehaviour;
        if (_person is { Object.Active: true } person)
            _leaving = person.PlayFadeAnim(fadeOut: true);
    }

    /// <summary>Shows the person in front of the barn again.</summary>
    public void ReturnHome()
    {
        _isRiding = false;
        _person.Alive()?.PlayFadeAnim(fadeOut: false);
    }

    /// <summary>Makes the person jump off the scooter, walk towards the order board and disappear. Then he returns home, unless he is riding again.</summary>
    public async Task GetOff(VespaBehaviour scooter)
    {
        _isRiding = false;
        if (_person.Alive() is not { } person)
            return;
        // The person may still be fading out in front of the barn. That would also hide him at the scooter.
        _leaving?.Complete();
        var home = person.Object.WorldPosition;
        IsGettingOff = true;
        using (new Finally(() => IsGettingOff = false))
        {
            await JumpOff(person, scooter);
            if (!person.IsDestroyed)
                await person.MovePathFadeOut([Ground, OnWayToBoard(.5f)]);
        }
        if (person.IsDestroyed)
            return;
        person.Object.WorldPosition = home;
        person.LookAtViewer();
        if (!_isRiding)
            ReturnHome();
    }

    async Task JumpOff(CharacterBehaviour person, VespaBehaviour scooter)
    {
        const float SeatHeight = .2f, JumpHeight = .3f, Duration = .35f;
        Vector3 seat = scooterHome + new Vector3(0, SeatHeight, 0), ground = Ground, size = person.Object.Scale;
        person.Object.Active = true;
        await person.Animate(0, 1, Duration, progress =>
        {
            person.Object.WorldPosition = Vector3.Lerp(seat, ground, progress) + new Vector3(0, JumpHeight * MathF.Sin(progress * MathF.PI), 0);
            // On the scooter, the rider has the scooter's scale, which is smaller.
            person.Object.Scale = Vector3.Lerp(scooter.Object.Scale, size, progress);
        }, Ease.Linear).Ended;
    }

    /// <summary>Returns a position between the scooter (0) and the order board (1).</summary>
    Vector3 OnWayToBoard(float share) => Vector3.Lerp(scooterHome, board.WorldPosition, share);
}
