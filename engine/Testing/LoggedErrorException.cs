namespace Engine.Testing;

/// <summary>Something wrote an error to the log during a call of <see cref="TestApp"/>.</summary>
public sealed class LoggedErrorException(string message) : Exception(message);
