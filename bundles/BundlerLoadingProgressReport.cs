namespace Corvane;

/// <summary>The progress of all downloads of a provider.</summary>
/// <param name="bytesLoaded">The number of bytes downloaded so far, including finished downloads. Decreases when a download fails.</param>
/// <param name="bytesRemaining">The number of bytes that the running downloads still need.</param>
/// <param name="tasksRemaining">The number of running downloads.</param>
public readonly record struct BundlerLoadingProgressReport(ulong bytesLoaded, ulong bytesRemaining, int tasksRemaining);
