using Corvane.World;

namespace Corvane.Streets;

/// <summary>The model of the scooter. During a delivery, it has a package with balloons on its rack.</summary>
public sealed class VespaEntityView(SceneObject model) : EntityView(model)
{
    SceneObject? _box;

    /// <summary>Adds a package to the rack, or removes it. The caller must wait until a package has loaded before it removes it.</summary>
    public async Task SetBoxActive(bool value)
    {
        TakeBox()?.Destroy();
        if (!value || FindPart("rack") is not { } rack)
            return;
        var box = await App.Assets.BuildAsync("package", rack);
        // The rack may have been destroyed in the meantime.
        if (box == null)
            return;
        FBXAnimationController.AddTo(box);
        _box = box;
    }

    /// <summary>Returns the package, and forgets it. The caller must destroy it. Returns null if there is no package.</summary>
    SceneObject? TakeBox()
    {
        var box = _box.Alive();
        _box = null;
        return box;
    }

    /// <summary>Plays the animation in which the package falls off the rack, turns around once and disappears.</summary>
    public async Task DropBox(SceneObject scooter)
    {
        if (TakeBox() is not { } package || package.GetBelow<FBXAnimationController>() is not { } balloons)
            return;
        scooter.Parent!.AddChild(package, keepWorldTransform: true);
        balloons.Play("default");
        var (from, turn) = (package.WorldPosition, package.WorldRotation);
        float height = from.Y - scooter.WorldPosition.Y;
        var to = from + scooter.Right * height * 1.4f - new Vector3(0, height, 0);
        await balloons.Animate(0, 1, 1, time =>
        {
            float progress = MathF.Min(1, time * 2);
            package.WorldPosition = Vector3.Lerp(from, to, progress) + new Vector3(0, MathF.Sin(progress * MathF.PI) * height, 0);
            package.WorldRotation = turn * Rotation.FromDegrees(0, 360 * MathF.Max(0, time - .4f) / .6f, 0);
        }).Ended;
        if (package.IsDestroyed)
            return;
        await package.ScaleTo(0, .2f, Ease.InQuad).Ended;
        package.Destroy();
    }

    /// <summary>Animates the balloons on the package to match an animation of the rider.</summary>
    public void PlayBalloonsAnim(VespaBehaviour.AnimType type)
    {
        if (_box.Alive()?.GetBelow<IAnimation>() is not { } balloons)
            return;
        // The names of the animations come from the model of the package.
        if (type == VespaBehaviour.AnimType.Stop)
            balloons.Play("default");
        else if (type == VespaBehaviour.AnimType.Drive)
            balloons.Play("motorun_idle");
        else if (type == VespaBehaviour.AnimType.Delivered)
            balloons.Play("Delivering", done: () => balloons.Play("motorun_idle"));
    }
}
