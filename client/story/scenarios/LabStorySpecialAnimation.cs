namespace Corvane.Story;

/// <summary>Lets the particles of a place appear group by group: a value of their look goes from 0 to 1.</summary>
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

    /// <summary>What appears together.</summary>
    /// <param name="labObjects">Each with particles.</param>
    /// <param name="shaderProp">The value.</param>
    /// <param name="delay">Seconds before it begins.</param>
    /// <param name="speed">Of the value, in a second.</param>
    public sealed record LabAnimatedObjects(SceneObject[] labObjects, string shaderProp, float delay, float speed);
}
