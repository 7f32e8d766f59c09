namespace Corvane.World;

// The animations of the view: those of the model itself, and two that change the view's scale.
public partial class EntityView
{
    /// <summary>The last animation of the scale. The next one completes it first, and so begins at the real scale instead of an intermediate one.</summary>
    Tween? _scaling;

    /// <summary>Plays the short bounce that confirms a tap.</summary>
    public Task PlayClickAnim()
    {
        _scaling?.Complete();
        _scaling = Object.PunchScale(new Vector3(.05f, .09f, .05f), .35f, swings: 3);
        return _scaling.Ended;
    }

    /// <summary>Animates the object growing out of the ground, after a delay in seconds.</summary>
    public void FadeIn(float delay = 0)
    {
        _scaling?.Complete();
        var scale = Object.Scale;
        Object.Scale = scale with { Y = scale.Y * .1f };
        Object.Active = delay <= 0;
        _scaling = this.Animate(.1f, 1, .4f, height => Object.Scale = scale with { Y = scale.Y * height }, Ease.OutBack)
            .After(delay)
            .OnStart(() => Object.Active = true);
    }

    /// <summary>Plays an animation of the model and completes when it ends.</summary>
    /// <returns>False if the model has no state with this name.</returns>
    public async Task<bool> PlayTrigger(string name)
    {
        if (Model.GetBelow<IAnimation>() is not { } animation || !animation.StateNames.Contains(name))
            return false;
        await animation.PlayAsync(name);
        return true;
    }
}
