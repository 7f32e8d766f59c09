namespace Corvane.World;

/// <summary>Changes the animation of a model each time the model comes into view. An animation can have its own position for the model.</summary>
public sealed class ScreenOffAnimator : ScreenOffBase
{
    readonly ScreenOffAnimatorSettings _settings;
    readonly float[] _weights;
    readonly FBXAnimationController _animator;
    readonly Vector3 _defaultPosition;
    readonly Quaternion _defaultRotation;

    /// <summary>The index of the animation that counts as the current one, or -1 if there is none yet.</summary>
    int _current = -1;

    public ScreenOffAnimator(ScreenOffAnimatorSettings settings, FBXAnimationController animator, Random? random = null) : base(random)
    {
        _settings = settings;
        _animator = animator;
        _weights = [.. settings.offScreenAnimationsSettings.Select(entry => entry.randomValue)];
        (_defaultPosition, _defaultRotation) = (animator.Object.Position, animator.Object.Rotation);
    }

    public enum OffScreenAlgorithm
    {
        /// <summary>Chooses a random animation. Animations with a larger weight are chosen more often.</summary>
        Random = 0,

        /// <summary>Plays the animations in their order.</summary>
        Linear = 1,
    }

    /// <param name="animation">The name of the state to play.</param>
    /// <param name="randomValue">The weight in the random choice. With <see cref="OffScreenAlgorithm.Linear"/>, the probability that it comes next.</param>
    public sealed record ScreenOffAnimationSettings(string animation, float randomValue)
    {
        /// <summary>The position of the model while this animation plays, or null for its usual position.</summary>
        public Vector3? localPosition { get; init; }

        /// <summary>The rotation of the model while this animation plays, or null for its usual rotation.</summary>
        public Quaternion? localRotation { get; init; }

        /// <summary>Objects that are visible only while this animation plays.</summary>
        public SceneObject[] specialObjects { get; init; } = [];
    }

    public sealed record ScreenOffAnimatorSettings(OffScreenAlgorithm offScreenAlgorithm, params ScreenOffAnimationSettings[] offScreenAnimationsSettings);

    /// <summary>Sets whether the animation changes when the model comes into view. To enable this, play the first animation of the settings.</summary>
    public override void SetOffScreenEnabled(bool enabled)
    {
        base.SetOffScreenEnabled(enabled);
        _current = 0;
    }

    /// <summary>Changes the animation or, by chance, keeps it.</summary>
    public override void OnPlay()
    {
        if (_weights.Length == 0 || _animator.IsDestroyed)
            return;
        int next = _settings.offScreenAlgorithm == OffScreenAlgorithm.Random ? Draw(_weights) : Next();
        if (next < 0 || next == _current)
            return;
        _current = next;
        PlaySettings(_settings.offScreenAnimationsSettings[next]);
    }

    public void PlaySettings(ScreenOffAnimationSettings entry)
    {
        _animator.Object.Position = entry.localPosition ?? _defaultPosition;
        _animator.Object.Rotation = entry.localRotation ?? _defaultRotation;
        foreach (var other in _settings.offScreenAnimationsSettings)
            foreach (var thing in other.specialObjects)
                thing.Active = entry.specialObjects.Contains(thing);
        _animator.Play(entry.animation);
    }

    /// <summary>Returns the index of the next animation, or of the current one if a random draw decides against the change.</summary>
    int Next()
    {
        int next = (_current + 1) % _weights.Length;
        // With OffScreenAlgorithm.Linear, the weight of an animation is the probability of a change to it.
        return _current < 0 || RandomValue <= _weights[next] ? next : _current;
    }
}
