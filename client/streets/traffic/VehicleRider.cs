using Corvane.World;

namespace Corvane.Streets;

/// <summary>The rider of a scooter or bicycle. The vehicle's model must have a part with the name "seat".</summary>
sealed class VehicleRider(EntityBehaviour vehicle)
{
    SceneObject? Seat => vehicle.View.Alive()?.FindPart("seat");

    /// <summary>Adds a rider with this model, unless the seat is already taken.</summary>
    public async Task Add(string person)
    {
        if (Seat is not { Children.Count: 0 } seat)
            return;
        var rider = await App.Assets.BuildAsync(person, seat);
        // The seat may have been destroyed while the rider was loading.
        if (rider == null)
            return;
        FBXAnimationController.AddTo(rider);
        Play("ride");
    }

    public void Play(string state) => Seat?.PlayAnim(state);

    /// <summary>Removes the rider. One that is still loading appears nevertheless, so the caller must remove that later.</summary>
    public void Remove() => Seat?.DestroyChildren();
}
