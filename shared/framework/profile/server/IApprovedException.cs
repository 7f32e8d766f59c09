namespace Corvane;

/// <summary>Marks failures that are an expected outcome: the crash reporter leaves them out.</summary>
public interface IApprovedException;
