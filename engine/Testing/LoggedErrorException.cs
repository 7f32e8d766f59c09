namespace Engine.Testing;

/// <summary>Thrown by the methods of <see cref="TestApp"/> if an error was logged while they ran or since the last call.</summary>
public sealed class LoggedErrorException(string message) : Exception(message);
