namespace Corvane.Gui;

/// <summary>On a thing of the world: how its picture for the screens is taken.</summary>
public sealed class EntityScreenshotSettings : Component
{
    public SceneObject[] partsForDisable { get; init; } = [];
    public Animator[] animatorsForDisable { get; init; } = [];

    /// <summary>Larger numbers make larger, finer pictures.</summary>
    public float prefabScale { get; init; } = 1;

    /// <summary>Moves the point of the picture where the thing stands.</summary>
    public Vector2 positionOffset { get; init; }

    public float positionOffsetScale { get; init; } = 20;

    /// <summary>Turns the thing by <see cref="yEulerAngle"/>.</summary>
    public bool setRotation { get; init; }

    public float yEulerAngle { get; init; }

    /// <summary>As a share of the picture.</summary>
    public Vector2 PositionOffset => positionOffset / positionOffsetScale;

    public void Setup()
    {
        if (setRotation)
            Object.Angles = new(0, yEulerAngle, 0);
        foreach (var part in partsForDisable)
            part.Active = false;
        foreach (var animator in animatorsForDisable)
            animator.Enabled = false;
    }
}
