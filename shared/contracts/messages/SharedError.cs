namespace Corvane;

/// <summary>The error part of a reply.</summary>
public sealed class SharedError
{
    public ErrorType Type;
    public string? Message;
    public string? StackTrace;

    /// <summary>The failure that the error was made from. It never travels.</summary>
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
