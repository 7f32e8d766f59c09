/*
 * Tests how exceptions become errors that can be sent, and how a received error becomes an
 * exception again without losing its details.
 */
namespace Corvane.Tests;

public class ErrorTests
{
    /// <summary>
    /// A bad list index throws ArgumentOutOfRangeException and has its own code, while the
    /// IndexOutOfRangeException of arrays counts as unknown.
    /// </summary>
    public static readonly TheoryData<Exception, ErrorType> Failures = new()
    {
        { new SharedLogicException(ErrorType.PrerequisitesError), ErrorType.PrerequisitesError },
        { new NullReferenceException(), ErrorType.NullReferenceException },
        { new ArgumentOutOfRangeException(), ErrorType.OutOfBoundsException },
        { new KeyNotFoundException(), ErrorType.KeyNotFoundException },
        { new IndexOutOfRangeException(), ErrorType.UnknownException },
    };

    [Theory]
    [MemberData(nameof(Failures))]
    public void EachExceptionHasItsErrorType(Exception failure, ErrorType code) => Assert.Equal(code, new SharedError(failure).Type);

    [Fact]
    public void ServerStackTraceIsKeptWhenTheErrorIsForwarded()
    {
        var received = new SharedLogicException(new SharedError { Type = ErrorType.Assert, Message = "No", StackTrace = "at server" }, requestId: 4);
        // The server's trace comes first and a marker line ends it, so a forwarded error still
        // shows where it began.
        Assert.StartsWith("at server\n--- End of stack trace from server ---\n", new SharedError(received).StackTrace);
        Assert.Equal(("No", 4), (received.Message, received.requestId));
        Assert.Equal("Disconnected", new UnexpectedDisconnectException().Message);
    }
}
