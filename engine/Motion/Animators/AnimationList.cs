namespace Engine;

/// <summary>Runs all enabled animators and clip players.</summary>
sealed class AnimationList
{
    readonly List<IAnimation> _animations = [];

    public void Add(IAnimation animation) => _animations.Add(animation);

    public void Step()
    {
        int kept = 0, count = _animations.Count;
        for (int i = 0; i < count; i++)
        {
            var animation = _animations[i];
            if (!animation.CanRun)
            {
                animation.Stop();
                continue;
            }
            try
            {
                animation.Step();
            }
            catch (Exception exception)
            {
                Log.Exception(exception, animation);
            }
            // Only animations behind a removed one move. With hundreds of them, it would take time to write each one again in every frame.
            if (kept < i)
                _animations[kept] = animation;
            kept++;
        }
        _animations.RemoveRange(kept, count - kept);
    }
}
