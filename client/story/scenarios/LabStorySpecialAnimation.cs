namespace Corvane.Story;

/// <summary>Fades in particle effects, one group after another, by animating a shader value from 0 to 1.</summary>
public sealed class LabStorySpecialAnimation : Component
{
    public LabAnimatedObjects[] labObjects { get; init; } = [];

    protected override void OnEnable()
    {
        foreach (var group in labObjects)
            foreach (var thing in group.labObjects)
                if (thing.Get<Particles>() is { } particles)
                    FadeIn(particles, group);
    }

    void FadeIn(Particles particles, LabAnimatedObjects group)
    {
        void Show(float value) => particles.Values.Set(group.shaderProp, value);
        Show(0);
        OwnWhileEnabled(this.Animate(0, 1, 1 / group.speed, Show, Ease.Linear).After(group.delay).Kill);
    }

    /// <summary>Particle effects that fade in together.</summary>
    /// <param name="labObjects">The objects with the <see cref="Particles"/> components.</param>
    /// <param name="speed">How much the shader value increases per second.</param>
    public sealed record LabAnimatedObjects(SceneObject[] labObjects, string shaderProp, float delay, float speed);
}
