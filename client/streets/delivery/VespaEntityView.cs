using Corvane.World;

namespace Corvane.Streets;

/// <summary>The model of the scooter. During a delivery, it has a package with balloons on its rack.</summary>
public sealed class VespaEntityView(SceneObject model) : EntityView(model)
{
    /// <summary>The animations of the package on the rack, whose balloons move. Null if there is no package.</summary>
    FBXAnimationController? _package;

    /// <summary>Adds a package to the rack, or removes it. The caller must wait until a package has loaded before it removes it.</summary>
    public async Task SetBoxActive(bool value)
    {
        Utils.Take(ref _package).DestroyObject();
        if (!value || FindPart("rack") is not { } rack)
            return;
        var package = await App.Assets.BuildAsync("package", rack);
        // Null if the rack was destroyed in the meantime.
        if (package != null)
            _package = FBXAnimationController.AddTo(package);
    }

    /// <summary>Throws the package to the ground on the right of the scooter, where it disappears. The scooter can drive on at once.</summary>
    public async Task DropBox(SceneObject scooter)
    {
        // Shares of the animation: the package lands halfway, and begins to turn around once shortly before that.
        const float Landing = .5f, TurnStart = .4f;
        if (_package.Alive() is not { } balloons)
            return;
        _package = null;
        var package = balloons.Object;
        scooter.Parent!.AddChild(package, keepWorldTransform: true);
        balloons.Play("default");
        var (from, rotation) = (package.WorldPosition, package.WorldRotation);
        float height = from.Y - scooter.WorldPosition.Y;
        var to = from + scooter.Right * height * 1.4f - new Vector3(0, height, 0);
        await balloons.Animate(0, 1, 1, progress =>
        {
            float flight = MathF.Min(1, progress / Landing), turn = MathF.Max(0, progress - TurnStart) / (1 - TurnStart);
            package.WorldPosition = Vector3.Lerp(from, to, flight) + new Vector3(0, MathF.Sin(flight * MathF.PI) * height, 0);
            package.WorldRotation = rotation * Rotation.FromDegrees(0, 360 * turn, 0);
        }).Ended;
        if (package.IsDestroyed)
            return;
        await package.ScaleTo(0, .2f, Ease.InQuad).Ended;
        package.Destroy();
    }

    /// <summary>Animates the balloons to match an animation of the rider. They don't react when the rider waves or looks back.</summary>
    public void PlayBalloonsAnim(VespaBehaviour.AnimType type)
    {
        // The names of the animations come from the model of the package.
        const string Driving = "motorun_idle";
        if (_package.Alive() is not { } balloons)
            return;
        if (type == VespaBehaviour.AnimType.Stop)
            balloons.Play("default");
        else if (type == VespaBehaviour.AnimType.Drive)
            balloons.Play(Driving);
        else if (type == VespaBehaviour.AnimType.Delivered)
            balloons.Play("Delivering", done: () => balloons.Play(Driving));
    }
}
