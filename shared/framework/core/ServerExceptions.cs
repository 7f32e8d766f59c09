namespace Corvane;

/// <summary>Thrown when a profile or one of its modules was stored by a newer build.</summary>
public class DowngradeException(string message) : SharedLogicException(ErrorType.Assert, message);

/// <summary>An error for something that isn't ready until the given time. Not used at present.</summary>
public class NotReadyException(Timestamp readyTime) : SharedLogicException(ErrorType.NotReady, $"Will be ready at {readyTime}");

public class ItemNotFoundException(string? message = null)
    : SharedLogicException(ErrorType.ItemIdError, message ?? "Item not found");

public class NotAuthenticatedException() : SharedLogicException(ErrorType.NotAuthenticated, "Authentication required");

public class UnexpectedDisconnectException() : SharedLogicException(ErrorType.Disconnected), IApprovedException;
