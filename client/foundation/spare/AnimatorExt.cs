namespace Corvane;

/// <summary>Animators led by names from data, several at once.</summary>
public static class AnimatorExt
{
    /// <summary>Fires the trigger and waits until a state with the tag (by default the trigger's name) has played through or was left.</summary>
    /// <returns>False when the animator has no such trigger, a newer call took over, or the animator went away.</returns>
    public static Task<bool> PlayTrigger(this Animator animator, string trigger, string? tag = null) => animator.PlayAsync(trigger, tag);

    /// <summary>The same on all of them.</summary>
    /// <returns>Whether every one has played.</returns>
    public static async Task<bool> PlayTrigger(this IEnumerable<Animator> animators, string trigger, string? tag = null) =>
        Array.TrueForAll(await Task.WhenAll(animators.Select(animator => animator.PlayTrigger(trigger, tag))), played => played);

    /// <summary>In seconds; 0 when the animator plays no clip of that name.</summary>
    public static float GetClipDuration(this Animator animator, string clip) =>
        animator.Graph.States.FirstOrDefault(state => state.Clip?.Name == clip)?.Clip!.Seconds ?? 0;

    /// <summary>The longest of them.</summary>
    public static float GetClipDuration(this IEnumerable<Animator> animators, string clip) => animators.Max(animator => animator.GetClipDuration(clip));

    /// <summary>Sets a number, switches a flag on above one half, or fires a trigger. A name that the animator doesn't know does nothing.</summary>
    public static void SetParameter(this Animator animator, string name, float value) => animator.Set(name, value);
}
