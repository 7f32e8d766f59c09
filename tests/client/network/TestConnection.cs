/*
 * Overrides the callbacks of GameConnection to note logins and losses in Told, in the order they
 * happen, and to keep the latest critical error.
 */
namespace Corvane.Client.Tests;

/// <summary>A connection that records logins, disconnects and critical errors.</summary>
sealed class TestConnection(ITransportProtocol transport) : GameConnection(transport)
{
    public List<string> Told { get; } = [];

    public ErrorType? CriticalError { get; private set; }

    protected override void OnReconnect() => Told.Add("login");

    protected override void OnWaitReconnect() => Told.Add("lost");

    protected override Task OnCriticalError(ErrorType errorType, SharedLogicException? error, Exception failure)
    {
        // The type is stored before the base class handles the error, so it is already visible
        // during that handling.
        CriticalError = errorType;
        return base.OnCriticalError(errorType, error, failure);
    }
}
