namespace Corvane;

/// <summary>A scene on its way.</summary>
public sealed class SceneLoad : IProgress<float>
{
    /// <summary>From 0 to 1.</summary>
    public float Progress { get; private set; }

    void IProgress<float>.Report(float value) => Progress = value;
}
