namespace Corvane;

/// <summary>A stored module is newer than the code.</summary>
public class DowngradeException(string message) : SharedLogicException(ErrorType.Assert, message);

/// <summary>Something was collected before its time.</summary>
public class NotReadyException(Timestamp readyTime) : SharedLogicException(ErrorType.NotReady, $"Will be ready at {readyTime}");

public class ItemNotFoundException(string? message = null)
    : SharedLogicException(ErrorType.ItemIdError, message ?? "Item not found");

public class NotAuthenticatedException() : SharedLogicException(ErrorType.NotAuthenticated, "Authentication required");

public class UnexpectedDisconnectException() : SharedLogicException(ErrorType.Disconnected), IApprovedException;
