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
            // Most frames remove nothing. Then the list stays as it is, because writing hundreds of animations again would take time.
            if (kept < i)
                _animations[kept] = animation;
            kept++;
        }
        _animations.RemoveRange(kept, count - kept);
    }
}
