namespace Corvane.Gui;

/// <summary>The progress of an operation that takes some time.</summary>
public interface ILoadingProgressSource
{
    /// <summary>The progress from 0 to 1.</summary>
    float progress { get; }

    /// <summary>A short name for the current step. The loading screen shows it, so that players can tell the support where loading stopped.</summary>
    string? tag { get; }
}
