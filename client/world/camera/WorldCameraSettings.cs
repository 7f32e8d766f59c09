namespace Corvane.World;

/// <summary>How far the player can zoom in and out in a scene, and its zoom at the start: half the height of the view, in world units.</summary>
public readonly record struct WorldCameraSettings(float minSize, float maxSize, float startSize);
