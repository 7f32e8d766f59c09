namespace Corvane;

/// <summary>Thrown when a request fails one of its checks and is refused.</summary>
public class AssertionException(string message) : SharedLogicException(ErrorType.Assert, message);
