namespace Corvane.Gui;

/// <summary>Settings for the pictures of this object that screens show.</summary>
public sealed class EntityScreenshotSettings : Component
{
    public SceneObject[] partsForDisable { get; init; } = [];
    public Animator[] animatorsForDisable { get; init; } = [];

    /// <summary>The scale of the picture. Higher values make it larger and sharper.</summary>
    public float prefabScale { get; init; } = 1;

    /// <summary>The <see cref="PositionOffset"/>, multiplied by <see cref="positionOffsetScale"/>. Positive values move the picture right and up.</summary>
    public Vector2 positionOffset { get; init; }

    public float positionOffsetScale { get; init; } = 20;

    /// <summary>Whether the object is rotated by <see cref="yEulerAngle"/>.</summary>
    public bool setRotation { get; init; }

    public float yEulerAngle { get; init; }

    /// <summary>The offset that moves the picture relative to its pivot, as a fraction of the picture's size.</summary>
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
