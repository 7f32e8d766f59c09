namespace Corvane;

/// <summary>Marks exceptions that are expected in normal play, so that they aren't sent to the crash reporter.</summary>
public interface IApprovedException;
