namespace Corvane;

/// <summary>The progress of loading a scene.</summary>
public sealed class SceneLoad : IProgress<float>
{
    /// <summary>The progress from 0 to 1.</summary>
    public float Progress { get; private set; }

    void IProgress<float>.Report(float value) => Progress = value;
}
