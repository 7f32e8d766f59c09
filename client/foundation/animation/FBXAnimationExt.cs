namespace Corvane;

/// <summary>Plays animation states by name on any object with an animated model.</summary>
public static class FBXAnimationExt
{
    /// <summary>Plays a state of the first animated model on the object or below it. Does nothing if there is none.</summary>
    public static void PlayAnim(this SceneObject on, string name, Action? done = null) => on.GetBelow<IAnimation>()?.Play(name, 0, done);

    /// <summary>Plays a state and waits for its end. Always completes, even if the model has no such state, is hidden, or plays something else.</summary>
    public static IAwaitable PlayAsync(this IAnimation animation, string name, float time = 0)
    {
        animation.Play(name, time);
        return animation.WaitForEnd();
    }
}
