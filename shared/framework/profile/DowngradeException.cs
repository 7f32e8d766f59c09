namespace Corvane;

/// <summary>A stored module is newer than the code.</summary>
public class DowngradeException(string message) : SharedLogicException(ErrorType.Assert, message);
