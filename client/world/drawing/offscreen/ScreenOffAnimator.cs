namespace Corvane.World;

/// <summary>Gives a model another state, and if need be another place, each time it comes into view.</summary>
public sealed class ScreenOffAnimator : ScreenOffBase
{
    readonly ScreenOffAnimatorSettings _settings;
    readonly float[] _weights;
    readonly FBXAnimationController _animator;
    readonly Vector3 _defaultPosition;
    readonly Quaternion _defaultRotation;
    int _current = -1;

    public ScreenOffAnimator(ScreenOffAnimatorSettings settings, FBXAnimationController animator, Random? random = null) : base(random)
    {
        (_settings, _animator) = (settings, animator);
        _weights = [.. settings.offScreenAnimationsSettings.Select(entry => entry.randomValue)];
        (_defaultPosition, _defaultRotation) = (animator.Object.Position, animator.Object.Rotation);
    }

    public enum OffScreenAlgorithm
    {
        /// <summary>Any entry, by its weight.</summary>
        Random = 0,

        /// <summary>One after another.</summary>
        Linear = 1,
    }

    /// <param name="animation">Name of the state.</param>
    /// <param name="randomValue">Its weight; when they follow each other, the chance to go on to it.</param>
    public sealed record ScreenOffAnimationSettings(string animation, float randomValue)
    {
        /// <summary>Null: where the model stands anyway.</summary>
        public Vector3? localPosition { get; init; }

        /// <inheritdoc cref="localPosition"/>
        public Quaternion? localRotation { get; init; }

        /// <summary>Shown only with this entry.</summary>
        public SceneObject[] specialObjects { get; init; } = [];
    }

    public sealed record ScreenOffAnimatorSettings(OffScreenAlgorithm offScreenAlgorithm, params ScreenOffAnimationSettings[] offScreenAnimationsSettings);

    /// <summary>The first entry counts as the one that is shown.</summary>
    public override void SetOffScreenEnabled(bool enabled)
    {
        base.SetOffScreenEnabled(enabled);
        _current = 0;
    }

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

    /// <summary>The entry after the current one, or the current one where chance is against it.</summary>
    int Next()
    {
        int next = (_current + 1) % _weights.Length;
        return _current < 0 || RandomValue <= _weights[next] ? next : _current;
    }
}
