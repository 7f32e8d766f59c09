using Corvane.World;

namespace Corvane.Streets;

/// <summary>The model of the scooter. During a delivery, it has a package with balloons on its rack.</summary>
public sealed class VespaEntityView(SceneObject model) : EntityView(model)
{
    // The names of the balloons' animations, as in the model of the package.
    const string Standing = "default", Driving = "motorun_idle", Delivering = "Delivering";

    /// <summary>The animations of the package on the rack, which move its balloons. Null if there is no package.</summary>
    FBXAnimationController? Balloons => FindPart("rack")?.GetBelow<FBXAnimationController>(inactive: true);

    /// <summary>Puts a new package on the rack, or removes the one that is there.</summary>
    public async Task SetBoxActive(bool value)
    {
        if (FindPart("rack") is not { } rack)
            return;
        rack.DestroyChildren();
        if (!value)
            return;
        // A parent of its own for each package. If another call has destroyed it before the package has loaded, the package isn't added.
        var parent = rack.AddChild(new SceneObject("Package"));
        var package = await App.Assets.BuildAsync("package", parent);
        if (package != null)
            FBXAnimationController.AddTo(package);
    }

    /// <summary>Throws the package to the ground on the right of the scooter, where it disappears. The scooter can drive on at once.</summary>
    public async Task DropBox(SceneObject scooter)
    {
        if (Balloons is not { } balloons)
            return;
        var package = balloons.Object;
        scooter.Parent!.AddChild(package, keepWorldTransform: true);
        balloons.Play(Standing);
        await Throw(balloons, scooter).Ended;
        if (!package.IsDestroyed)
            await package.ScaleTo(0, .2f, Ease.InQuad).Ended;
        package.Destroy();
    }

    /// <summary>Animates the balloons to match an animation of the rider. They don't react to Wave and LookBack.</summary>
    public void PlayBalloonsAnim(VespaBehaviour.AnimType type)
    {
        if (Balloons is not { } balloons)
            return;
        if (type == VespaBehaviour.AnimType.Stop)
            balloons.Play(Standing);
        else if (type == VespaBehaviour.AnimType.Drive)
            balloons.Play(Driving);
        else if (type == VespaBehaviour.AnimType.Delivered)
            balloons.Play(Delivering, done: () => balloons.Play(Driving));
    }

    /// <summary>Moves the package to the ground in an arc, and turns it around once. It is still turning when it has landed.</summary>
    static Tween Throw(FBXAnimationController balloons, SceneObject scooter)
    {
        // The progress of the animation at which the package lands and begins to turn, and how far it flies in relation to its height.
        const float Landing = .5f, TurnStart = .4f, Reach = 1.4f;
        var package = balloons.Object;
        var (from, rotation) = (package.WorldPosition, package.WorldRotation);
        float height = from.Y - scooter.WorldPosition.Y;
        var to = from + scooter.Right * height * Reach - new Vector3(0, height, 0);
        return balloons.Animate(0, 1, seconds: 1, progress =>
        {
            float flight = MathF.Min(1, progress / Landing), turn = MathF.Max(0, progress - TurnStart) / (1 - TurnStart);
            package.WorldPosition = Vector3.Lerp(from, to, flight) + new Vector3(0, height * MathF.Sin(flight * MathF.PI), 0);
            package.WorldRotation = rotation * Rotation.FromDegrees(0, 360 * turn, 0);
        });
    }
}
