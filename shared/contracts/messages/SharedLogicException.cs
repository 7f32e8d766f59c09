namespace Corvane;

/// <summary>An exception with an error code of the protocol.</summary>
public class SharedLogicException : Exception
{
    public readonly ErrorType errorType;

    /// <summary>The id of the reply that contained the error, or -1 if the exception doesn't come from a reply.</summary>
    public readonly int requestId = -1;

    /// <summary>The stack trace from the server's reply, or null.</summary>
    public readonly string? externalStackTrace;

    public SharedLogicException(ErrorType errorType, string? message = null) : base(message ?? errorType.ToString()) =>
        this.errorType = errorType;

    public SharedLogicException(SharedError error, int requestId) : this(error.Type, error.Message)
    {
        this.requestId = requestId;
        externalStackTrace = error.StackTrace;
    }

    public override string? StackTrace => externalStackTrace == null
        ? base.StackTrace
        : $"{externalStackTrace}\n--- End of stack trace from server ---\n{base.StackTrace}";
}
