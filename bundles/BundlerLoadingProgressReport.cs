namespace Corvane;

/// <summary>How far the downloads of a provider are.</summary>
/// <param name="bytesLoaded">By finished downloads, too.</param>
/// <param name="bytesRemaining">Of the running downloads.</param>
/// <param name="tasksRemaining">Running downloads.</param>
public readonly record struct BundlerLoadingProgressReport(ulong bytesLoaded, ulong bytesRemaining, int tasksRemaining);
