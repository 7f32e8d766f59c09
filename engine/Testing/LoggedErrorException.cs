namespace Engine.Testing;

/// <summary>Thrown by the methods of <see cref="TestApp"/> after an error was logged.</summary>
public sealed class LoggedErrorException(string message) : Exception(message);
