namespace Corvane.Gui;

/// <summary>Whatever knows how far a longer piece of work has come.</summary>
public interface ILoadingProgressSource
{
    /// <summary>From 0 to 1.</summary>
    float progress { get; }

    /// <summary>A short name for the step under way, for reports of problems.</summary>
    string? tag { get; }
}
