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

    /// <summary>Hands the package over to the caller, which must destroy it. Returns null if there is no package.</summary>
    public SceneObject? TakeBox()
    {
        var box = _box.Alive();
        _box = null;
        return box;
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
