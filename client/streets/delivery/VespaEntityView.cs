using Corvane.World;

namespace Corvane.Streets;

/// <summary>The scooter as it looks. What it delivers stands on its rack, under balloons that nobody overlooks.</summary>
public sealed class VespaEntityView(SceneObject model) : EntityView(model)
{
    SceneObject? _box;

    /// <summary>Puts a package on the rack, or takes it away.</summary>
    public async Task SetBoxActive(bool value)
    {
        TakeBox()?.Destroy();
        if (value && FindPart("rack") is { } rack && await App.Assets.BuildAsync("package", rack) is { } box)
        {
            FBXAnimationController.AddTo(box);
            _box = box;
        }
    }

    /// <summary>Hands the package over; from now on it belongs to somebody else.</summary>
    public SceneObject? TakeBox()
    {
        var box = _box.Alive();
        _box = null;
        return box;
    }

    /// <summary>The balloons lie in the wind of the ride, and dance when the package is handed over.</summary>
    public void PlayBalloonsAnim(VespaBehaviour.AnimType type)
    {
        if (_box.Alive()?.GetBelow<IAnimation>() is not { } balloons)
            return;
        if (type == VespaBehaviour.AnimType.Stop)
            balloons.Play("default");
        else if (type == VespaBehaviour.AnimType.Drive)
            balloons.Play("motorun_idle");
        else if (type == VespaBehaviour.AnimType.Delivered)
            balloons.Play("Delivering", done: () => balloons.Play("motorun_idle"));
    }
}
