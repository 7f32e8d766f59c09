namespace Corvane;

/// <summary>Controls animators by names that come from data. Some methods control several animators at once.</summary>
public static class AnimatorExt
{
    /// <summary>Sets a trigger and waits until a state with the tag has ended. Without a tag, the name of the trigger is used.</summary>
    /// <returns>False if the animator has no such trigger or tag, is stopped, or was interrupted by a newer call.</returns>
    public static Task<bool> PlayTrigger(this Animator animator, string trigger, string? tag = null) => animator.PlayAsync(trigger, tag);

    /// <summary>Sets a trigger on all animators, and waits until a state with the tag has ended on each. The default tag is the trigger's name.</summary>
    /// <returns>False if one of the animators has no such trigger or tag, is stopped, or was interrupted by a newer call.</returns>
    public static async Task<bool> PlayTrigger(this IEnumerable<Animator> animators, string trigger, string? tag = null) =>
        Array.TrueForAll(await Task.WhenAll(animators.Select(animator => animator.PlayTrigger(trigger, tag))), played => played);

    /// <summary>Returns the duration of a clip in seconds, or 0 if the animator doesn't have it.</summary>
    public static float GetClipDuration(this Animator animator, string clip) =>
        animator.Graph.States.FirstOrDefault(state => state.Clip?.Name == clip)?.Clip!.Seconds ?? 0;

    /// <summary>Returns the longest duration of a clip among several animators, in seconds.</summary>
    public static float GetClipDuration(this IEnumerable<Animator> animators, string clip) => animators.Max(animator => animator.GetClipDuration(clip));

    /// <summary>Sets a parameter of any type: a number, a flag (true above 0.5) or a trigger. Does nothing if the animator has no such parameter.</summary>
    public static void SetParameter(this Animator animator, string name, float value) => animator.Set(name, value);
}
