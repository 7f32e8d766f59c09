namespace Corvane;

/// <summary>Plays states by name on whatever model an object carries.</summary>
public static class FBXAnimationExt
{
    /// <summary>Does nothing when there is no animated model on the object or below it.</summary>
    public static void PlayAnim(this SceneObject on, string name, Action? done = null) => on.GetBelow<IAnimation>()?.Play(name, 0, done);

    /// <summary>Plays a state and waits for its end. Always comes back: also when the model has no such state, is hidden, or something else is played on it.</summary>
    public static IAwaitable PlayAsync(this IAnimation animation, string name, float time = 0)
    {
        animation.Play(name, time);
        return animation.WaitForEnd();
    }
}
