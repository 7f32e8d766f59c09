namespace Corvane;

/// <summary>A request was refused by one of its checks.</summary>
public class AssertionException(string message) : SharedLogicException(ErrorType.Assert, message);
