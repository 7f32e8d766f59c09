namespace Corvane;

/// <summary>Progress of an event whose runs analytics tell apart.</summary>
public interface IMiniEventGuidProgress
{
    string? AnalyticsGuid { get; }
}
