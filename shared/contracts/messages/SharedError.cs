namespace Corvane;

/// <summary>The error that a reply contains.</summary>
public sealed class SharedError
{
    public ErrorType Type;
    public string? Message;
    public string? StackTrace;

    /// <summary>The exception that caused the error, or null. It isn't sent with the reply.</summary>
    public Exception? Exception;

    public SharedError() { }

    public SharedError(Exception exception) => Setup(exception switch
    {
        SharedLogicException known => known.errorType,
        NullReferenceException => ErrorType.NullReferenceException,
        ArgumentOutOfRangeException => ErrorType.OutOfBoundsException,
        KeyNotFoundException => ErrorType.KeyNotFoundException,
        _ => ErrorType.UnknownException,
    }, exception);

    public void Setup(ErrorType type, Exception exception)
    {
        Type = type;
        Exception = exception;
        Message = exception.Message;
        StackTrace = exception.StackTrace;
    }
}
