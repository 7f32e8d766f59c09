namespace Corvane.World;

/// <summary>How much of a scene the camera shows: half the height of its view, in units of the world.</summary>
public readonly record struct WorldCameraSettings(float minSize, float maxSize, float startSize);
